using System.Collections;
using System.Reflection;
using Newtonsoft.Json;

public class StoredListsTests
{
    /// <summary>
    /// In the machine code that players have, only those kinds of generic lists exist that the code creates somewhere.
    /// An array or a set of a small type could be written, but not read again. A List can always be read.
    /// </summary>
    [Fact]
    public void Every_list_that_may_be_stored_can_be_read_again()
    {
        var types = from type in new[] { typeof(SaveData), typeof(LocalServer) }.SelectMany(t => t.Assembly.GetTypes())
                    where !type.ContainsGenericParameters && !type.IsSubclassOf(typeof(Owner)) && type.Name[0] != '<'
                    from member in type.GetMembers(BindingFlags.Public | BindingFlags.Instance)
                    where !member.IsDefined(typeof(JsonIgnoreAttribute))
                    let held = member switch
                    {
                        FieldInfo field => field.FieldType,
                        PropertyInfo { CanWrite: true } property => property.PropertyType,
                        _ => typeof(object),
                    }
                    where held.IsAssignableTo(typeof(IEnumerable)) && held != typeof(string)
                    select (Member: $"{type.Name}.{member.Name}", held);
        Assert.Empty(types.Where(type => !CanRead(type.held)).Select(type => type.Member));
    }

    private static bool CanRead(Type list)
    {
        try
        {
            bool isMap = list.IsGenericType && list.Name.Contains("Dictionary");
            JsonConvert.DeserializeObject(isMap ? "{}" : "[]", list);
            return true;
        }
        catch (NotSupportedException) { return false; }
        catch (Exception) { return true; }  // this type isn't meant to be read
    }
}
