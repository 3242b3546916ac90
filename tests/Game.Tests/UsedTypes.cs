/*
 * Takes compiled types apart by reflection, down to the IL of their methods. InBody walks the
 * instructions of a body and yields the members they refer to; Of reduces these and the type's own
 * members to plain types through Named, while Calls keeps the methods among them as pairs of
 * module and token. The walk depends on the table of operand kinds, because only the exact size of
 * each operand leads to the next instruction.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace SparkVale.Game.Tests;

/// <summary>Reads from compiled code which types a type names: as its base, in its members, and in the bodies of its methods.</summary>
static class UsedTypes
{
    /// <summary>
    /// DeclaredOnly leaves inherited members to the type that declares them.
    /// </summary>
    public const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;
    const byte LongOpCode = 0xFE;

    /// <summary>
    /// Built from the fields of OpCodes: the value of each instruction leads to the kind of operand
    /// that follows it.
    /// </summary>
    static readonly Dictionary<short, OperandType> operands =
        typeof(OpCodes).GetFields().Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value, code => code.OperandType);

    public static IEnumerable<Type> Of(Type type)
    {
        var members = type.GetMembers(Own);
        // Constructors count as methods here. Properties and events add nothing themselves; their
        // types come in through their accessors.
        MemberInfo?[] named = [type.BaseType, .. type.GetInterfaces(), .. members, .. members.OfType<MethodBase>().SelectMany(InBody)];
        return named.SelectMany(Named).Distinct();
    }

    /// <summary>The methods that a type's own call or hand on.</summary>
    public static IEnumerable<(Module, int Token)> Calls(Type type) =>
        type.GetMembers(Own).OfType<MethodBase>().SelectMany(InBody).OfType<MethodBase>().Select(method => (method.Module, method.MetadataToken));

    /// <summary>
    /// Unwraps until plain types remain: List&lt;Foo[]&gt; gives Foo and List&lt;&gt;. Generic
    /// parameters such as T, and null, give nothing.
    /// </summary>
    static IEnumerable<Type> Named(MemberInfo? member) => member switch
    {
        Type { HasElementType: true } type => Named(type.GetElementType()),
        Type { IsConstructedGenericType: true } type => type.GenericTypeArguments.SelectMany(Named).Append(type.GetGenericTypeDefinition()),
        Type { IsGenericParameter: false } type => [type],
        FieldInfo field => [.. Named(field.DeclaringType), .. Named(field.FieldType)],
        MethodInfo method => method.GetParameters().Select(parameter => parameter.ParameterType).Concat(method.GetGenericArguments())
            .Append(method.ReturnType).Append(method.DeclaringType).SelectMany(Named),
        ConstructorInfo made => made.GetParameters().Select(parameter => parameter.ParameterType).Append(made.DeclaringType).SelectMany(Named),
        _ => [],
    };

    static IEnumerable<MemberInfo?> InBody(MethodBase method)
    {
        // Abstract methods and others without a body yield nothing.
        byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (int at = 0; at < code.Length;)
        {
            // One byte, or two if the first is 0xFE: 0xFE 0x01 is looked up as the short 0xFE01.
            // Afterwards "at" stands on the operand.
            var operand = operands[code[at++] is var first and not LongOpCode ? first : (short)(LongOpCode << 8 | code[at++])];
            // These four kinds hold a metadata token. The generic arguments of type and method go
            // along, since a token inside generic code may refer to their parameters.
            if (operand is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType)
                yield return method.Module.ResolveMember(BitConverter.ToInt32(code, at), method.DeclaringType!.GetGenericArguments(),
                    method.IsGenericMethod ? method.GetGenericArguments() : null);
            // A wrong size would make the next round read operand bytes as an instruction. A
            // switch holds a count and that many targets of four bytes: three targets take 4 + 4 *
            // 3 = 16.
            at += operand switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }
}
