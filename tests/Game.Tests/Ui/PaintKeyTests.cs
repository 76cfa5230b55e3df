using System.Reflection;
using System.Reflection.Emit;

/// <summary>
/// Nodes with the same PaintKey share one image, so the key must contain every field that Paint reads. Otherwise a node
/// shows the image of another one, but only if both are on the screen, which is hard to notice. So this test reads the
/// compiled code of all nodes.
/// </summary>
public sealed class PaintKeyTests
{
    private const BindingFlags AnyMember = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public
        | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    private static readonly Dictionary<short, OpCode> opCodes = typeof(OpCodes).GetFields()
        .Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    [Fact]
    public void PaintKey_contains_every_field_that_Paint_reads()
    {
        var nodes = new[] { typeof(Node).Assembly, typeof(GameManager).Assembly }
            .SelectMany(assembly => assembly.GetTypes())
            .Where(type => type.IsSubclassOf(typeof(Node)) && !type.IsAbstract && !type.ContainsGenericParameters);
        List<string> faults = [];
        foreach (var node in nodes)
        {
            var key = new FieldUse(node, FindMethod(node, "get_PaintKey"));
            if (key.IsNull) continue;
            var paint = new FieldUse(node, FindMethod(node, "Paint"));
            var missing = paint.Read.Except(key.Read).Except(paint.Written).Select(field => field.Name);
            if (missing.Any()) faults.Add($"{node.FullName}: {string.Join(", ", missing)}");
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// <summary>Returns the method that runs for a node of this type.</summary>
    private static MethodInfo FindMethod(Type? node, string name)
    {
        MethodInfo? method = null;
        for (; method == null; node = node!.BaseType)
            method = node!.GetMethods(AnyMember).FirstOrDefault(m => m.Name == name && m.IsVirtual);
        return method;
    }

    /// <summary>The fields of a node that a method uses, directly or through other methods of the node.</summary>
    private sealed class FieldUse
    {
        private readonly Type node;
        private readonly HashSet<MethodBase> visited = [];

        public readonly HashSet<FieldInfo> Read = [], Written = [];
        /// <summary>True if the method only returns null.</summary>
        public readonly bool IsNull;

        public FieldUse(Type node, MethodInfo start)
        {
            this.node = node;
            byte[] code = start.GetMethodBody()!.GetILAsByteArray()!;
            IsNull = code.AsSpan().IndexOf([(byte)OpCodes.Ldnull.Value, (byte)OpCodes.Ret.Value]) >= 0;
            Visit(start);
        }

        private void Visit(MethodBase method)
        {
            if (!visited.Add(method)) return;
            foreach (var (operation, member) in MembersUsedBy(method))
            {
                if (member is FieldInfo { IsStatic: false } field && IsNodeClass(field.DeclaringType))
                    (operation == OpCodes.Stfld ? Written : Read).Add(field);
                if (member is not MethodBase called || !IsInNodeClass(called.DeclaringType)) continue;
                if (operation == OpCodes.Callvirt && called.IsVirtual && IsNodeClass(called.DeclaringType))
                    Visit(FindMethod(node, called.Name));
                else Visit(called);
                // The code of an iterator is in a class of its own.
                if (called is ConstructorInfo && !IsNodeClass(called.DeclaringType))
                    foreach (var step in called.DeclaringType!.GetMethods(AnyMember)) Visit(step);
            }
        }

        /// <summary>True for the node's class and its base classes, but not for Node itself.</summary>
        private bool IsNodeClass(Type? type) =>
            type != null && type.IsSubclassOf(typeof(Node)) && type.IsAssignableFrom(node);

        /// <summary>Like IsNodeClass, but also true for the classes that the compiler makes for lambdas.</summary>
        private bool IsInNodeClass(Type? type) =>
            type != null && (IsNodeClass(type) || type.Name.StartsWith('<') && IsInNodeClass(type.DeclaringType));
    }

    private static IEnumerable<(OpCode Operation, MemberInfo Member)> MembersUsedBy(MethodBase method)
    {
        byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (int i = 0; i < code.Length;)
        {
            short value = code[i++];
            if (value == 0xFE) value = (short)(0xFE00 | code[i++]);  // the first byte of all codes with two bytes
            var operation = opCodes[value];
            if (operation.OperandType is OperandType.InlineField or OperandType.InlineMethod)
            {
                var typeArguments = method.DeclaringType!.GetGenericArguments();
                var methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : null;
                int token = BitConverter.ToInt32(code, i);
                yield return (operation, method.Module.ResolveMember(token, typeArguments, methodArguments)!);
            }
            i += operation.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, i),
                _ => 4,
            };
        }
    }
}
