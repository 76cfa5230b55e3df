using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Zimoweave;

/// <summary>Records as text: their public fields and read-write properties by name.</summary>
public static class RecordText
{
    internal static readonly IContractResolver Contracts = new OnlyWhatIsReadBack();
    private static readonly JsonSerializer writer = Serializer(NullValueHandling.Include),
        sender = Serializer(NullValueHandling.Include, Formatting.None),
        sparing = Serializer(NullValueHandling.Ignore, Formatting.None, DefaultValueHandling.Ignore),
        reader = Serializer(NullValueHandling.Ignore);          // a list that is missing in the text is an empty one

    private static JsonSerializer Serializer(NullValueHandling nulls, Formatting format = Formatting.Indented,
        DefaultValueHandling defaults = DefaultValueHandling.Include) => JsonSerializer.Create(new()
        {
            DefaultValueHandling = defaults,
            ContractResolver = Contracts,
            NullValueHandling = nulls,
            SerializationBinder = new OnlyRegisteredTypes(),
            TypeNameHandling = TypeNameHandling.Auto,               // named only where a field may hold several classes
            ObjectCreationHandling = ObjectCreationHandling.Replace,
            ReferenceLoopHandling = ReferenceLoopHandling.Ignore,
            Formatting = format,
            Culture = CultureInfo.InvariantCulture,
        });

    public static string Write(SaveData record)
    {
        string text = Write(record, writer);
        if (record.Unread == null) return text;
        var whole = Parse(text);
        RecordRepair.PutBack(record.Unread, whole);
        return whole.ToString();
    }

    /// <summary>The same on one line.</summary>
    public static string WriteForServer(SaveData record) => Write(record, sender);

    /// <summary>The same without what has its type's default value, whatever a new record begins with.</summary>
    public static string WriteOnlyWhatIsSet(SaveData record) => Write(record, sparing);

    private static string Write(SaveData record, JsonSerializer by)
    {
        var text = new StringWriter(CultureInfo.InvariantCulture);
        by.Serialize(text, record);
        return text.ToString();
    }

    /// <summary>
    /// Null when there is nothing in the text; throws when it is none. Values that don't fit the class are left out.
    /// </summary>
    public static SaveData? Read(string text, Type type)
    {
        try
        {
            return (SaveData?)reader.Deserialize(new StringReader(text), type);
        }
        catch (Exception)
        {
            var whole = Parse(text);
            var repair = new RecordRepair(type, Contracts, part => reader.Deserialize(part.CreateReader(), type));
            repair.TakeOut(whole);
            var record = (SaveData)reader.Deserialize(whole.CreateReader(), type)!;
            record.Unread = repair.Unread;
            return record;
        }
    }

    internal static SaveData Copy(SaveData record) => Read(Write(record), record.GetType())!;

    private static JObject Parse(string text) =>
        JObject.Load(new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None });

    private sealed class OnlyWhatIsReadBack : DefaultContractResolver
    {
        protected override IList<JsonProperty> CreateProperties(Type type, MemberSerialization members) =>
            [.. base.CreateProperties(type, members).Where(p => p.Writable)];

        // Compiling an accessor for every field would cost the start more than all saving ever gains.
        protected override IValueProvider CreateMemberValueProvider(MemberInfo member) =>
            new ReflectionValueProvider(member);

        protected override JsonObjectContract CreateObjectContract(Type type)
        {
            var contract = base.CreateObjectContract(type);
            if (contract.DefaultCreator != null) contract.DefaultCreator = () => Activator.CreateInstance(type)!;
            return contract;
        }
    }

    private sealed class OnlyRegisteredTypes : ISerializationBinder
    {
        public Type BindToType(string? assembly, string name) => RecordNames.TypeOf(name)
            ?? throw new JsonSerializationException($"The text names '{name}', which is no record");

        public void BindToName(Type type, out string? assembly, out string? name) =>
            (assembly, name) = (null, RecordNames.NameOf(type));
    }
}
