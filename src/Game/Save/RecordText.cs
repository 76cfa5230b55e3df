using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Zimoweave;

/// <summary>
/// Converts records to text and back. The text contains public fields and writable properties by name.
/// </summary>
public static class RecordText
{
    internal static readonly IContractResolver Contracts = new WritableMembersResolver();
    private static readonly JsonSerializer writer = CreateSerializer(NullValueHandling.Include);
    private static readonly JsonSerializer compactWriter =
        CreateSerializer(NullValueHandling.Include, Formatting.None);
    private static readonly JsonSerializer minimalWriter =
        CreateSerializer(NullValueHandling.Ignore, Formatting.None, DefaultValueHandling.Ignore);
    // A null in the text leaves the default of a new record, such as an empty list.
    private static readonly JsonSerializer reader = CreateSerializer(NullValueHandling.Ignore);

    private static JsonSerializer CreateSerializer(
        NullValueHandling nulls, Formatting format = Formatting.Indented,
        DefaultValueHandling defaults = DefaultValueHandling.Include) => JsonSerializer.Create(new()
    {
        DefaultValueHandling = defaults,
        ContractResolver = Contracts,
        NullValueHandling = nulls,
        SerializationBinder = new RegisteredTypeBinder(),
        TypeNameHandling = TypeNameHandling.Auto,  // names the class only where a field may hold several
        ObjectCreationHandling = ObjectCreationHandling.Replace,
        ReferenceLoopHandling = ReferenceLoopHandling.Ignore,
        Formatting = format,
        Culture = CultureInfo.InvariantCulture,
    });

    public static string Write(SaveData record)
    {
        string text = Write(record, writer);
        if (record.UnreadableParts == null) return text;
        var json = Parse(text);
        RecordRepair.RestoreUnreadable(record.UnreadableParts, json);
        return json.ToString();
    }

    /// <summary>Returns the record as text on one line.</summary>
    public static string WriteForServer(SaveData record) => Write(record, compactWriter);

    /// <summary>
    /// Returns the record as text on one line, without values that are the default of their type, even if a new record
    /// begins with others.
    /// </summary>
    public static string WriteWithoutDefaults(SaveData record) => Write(record, minimalWriter);

    private static string Write(SaveData record, JsonSerializer serializer)
    {
        var text = new StringWriter(CultureInfo.InvariantCulture);
        serializer.Serialize(text, record);
        return text.ToString();
    }

    /// <summary>
    /// Returns null if the text is empty, and throws if it isn't a record. Values that don't fit the class are left
    /// out.
    /// </summary>
    public static SaveData? Read(string text, Type type)
    {
        try
        {
            return (SaveData?)reader.Deserialize(new StringReader(text), type);
        }
        catch (Exception)
        {
            var json = Parse(text);
            var repair = new RecordRepair(type, Contracts, part => reader.Deserialize(part.CreateReader(), type));
            repair.RemoveUnreadable(json);
            var record = (SaveData)reader.Deserialize(json.CreateReader(), type)!;
            record.UnreadableParts = repair.UnreadableParts;
            return record;
        }
    }

    internal static SaveData Copy(SaveData record) => Read(Write(record), record.GetType())!;

    private static JObject Parse(string text) =>
        JObject.Load(new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None });

    private sealed class WritableMembersResolver : DefaultContractResolver
    {
        protected override IList<JsonProperty> CreateProperties(Type type, MemberSerialization members) =>
            [.. base.CreateProperties(type, members).Where(p => p.Writable)];

        // Compiled accessors would be faster, but compiling one for every field would take more time than they save.
        protected override IValueProvider CreateMemberValueProvider(MemberInfo member) =>
            new ReflectionValueProvider(member);

        protected override JsonObjectContract CreateObjectContract(Type type)
        {
            var contract = base.CreateObjectContract(type);
            if (contract.DefaultCreator != null) contract.DefaultCreator = () => Activator.CreateInstance(type)!;
            return contract;
        }
    }

    private sealed class RegisteredTypeBinder : ISerializationBinder
    {
        public Type BindToType(string? assembly, string name) => RecordNames.TypeOf(name)
            ?? throw new JsonSerializationException($"The text names '{name}', which is no record");

        public void BindToName(Type type, out string? assembly, out string? name)
        {
            assembly = null;
            name = RecordNames.NameOf(type);
        }
    }
}
