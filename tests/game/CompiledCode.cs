/*
 * Walks the instruction bytes of a method and yields the members and string literals that they
 * name. Tokens yields the four-byte operands in order; MembersIn and TextsIn keep the kinds they
 * want and resolve them in the method's own module. The walk is lazy, so a body is read only while
 * its results are enumerated.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace JollyDish.Tests;

/// <summary>What the instructions of compiled methods refer to.</summary>
internal static class CompiledCode
{
    public const BindingFlags Declared =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    /// <summary>
    /// The key is signed: 0xFE01 is a negative short, so Tokens must cast before it looks up.
    /// </summary>
    private static readonly Dictionary<short, OperandType> Operands = typeof(OpCodes).GetFields()
        .Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value, code => code.OperandType);

    public static IEnumerable<MethodBase> MethodsOf(Type type) =>
        type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared));

    /// <summary>Types, methods and fields.</summary>
    public static IEnumerable<MemberInfo> MembersIn(MethodBase method)
    {
        // A constructor is never generic, and asking it for generic arguments throws.
        var ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : null;
        foreach (var (operand, token) in Tokens(method))
            if (operand is OperandType.InlineType or OperandType.InlineMethod or OperandType.InlineField or OperandType.InlineTok)
                yield return method.Module.ResolveMember(token, method.DeclaringType!.GetGenericArguments(), ofMethod)!;
    }

    public static IEnumerable<string> TextsIn(MethodBase method) =>
        from found in Tokens(method)
        where found.operand == OperandType.InlineString
        select method.Module.ResolveString(found.token);

    private static IEnumerable<(OperandType operand, int token)> Tokens(MethodBase method)
    {
        var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (var at = 0; at < code.Length;)
        {
            int instruction = code[at++];
            // The rarer instructions take a second byte.
            if (instruction == 0xFE) instruction = 0xFE00 | code[at++];
            var operand = Operands[(short)instruction];
            // A wrong size would make the walk take operand bytes for instructions from there on.
            var size = SizeOf(operand, code, at);
            // Branch targets and plain integers of four bytes come out too, so callers must check
            // the operand kind before they resolve a token.
            if (size == 4) yield return (operand, BitConverter.ToInt32(code, at));
            at += size;
        }
    }

    /// <summary>
    /// A switch holds a count and then that many four-byte targets: three targets take 4 + 4 * 3 =
    /// 16 bytes.
    /// </summary>
    private static int SizeOf(OperandType operand, byte[] code, int at) => operand switch
    {
        OperandType.InlineNone => 0,
        OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
        OperandType.InlineVar => 2,
        OperandType.InlineI8 or OperandType.InlineR => 8,
        OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
        _ => 4,
    };
}
