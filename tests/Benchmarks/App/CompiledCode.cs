using System.Diagnostics.Tracing;
using System.Reflection;
using System.Reflection.Emit;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

namespace HoardQuest.Benchmarks.App;

/// <summary>
/// Records which generic methods the runtime compiles while the game is played, and saves them as a list for "dotnet publish", which can't
/// find them by itself: async methods, lists and JSON of the game's own types. In a published game it counts what is still missing.
/// </summary>
internal sealed class CompiledCode : EventListener
{
    private const string Runtime = "Microsoft-Windows-DotNETRuntime";
    private const EventKeywords Compiler = (EventKeywords)0x10;

    // Flags of a method in the runtime's events.
    private const uint Dynamic = 1;
    private const uint Generic = 2;

    // The runtime's events give a method's handle. For a generic method, only these internal functions of .NET lead from there to its
    // MethodBase.
    private static readonly MethodInfo StubOf =
        typeof(RuntimeMethodHandle).GetMethod("GetMethodInfo", BindingFlags.NonPublic | BindingFlags.Instance)!;
    private static readonly MethodInfo FindMethod =
        Type.GetType("System.RuntimeType")!.GetMethod("GetMethodBase", BindingFlags.NonPublic | BindingFlags.Static, [StubOf.ReturnType])!;

    private readonly HashSet<ulong> _methods = [];

    /// <param name="file">Where to save the list: a library whose functions only refer to the methods, as the compiler expects.</param>
    public int Save(string file)
    {
        MethodBase[] methods;
        lock (_methods)
        {
            methods =
            [
                .. _methods.Select(static id => Find((nint)id)).Where(IsPublished)
                    .OrderBy(static method => $"{method.DeclaringType} {method}", StringComparer.Ordinal),
            ];
        }

        PersistedAssemblyBuilder library = new(new AssemblyName("start"), typeof(object).Assembly);
        var module = library.DefineDynamicModule("start");
        var list = Define(module, "Methods", il => Array.ForEach(methods, method => Name(il, TokenOf(method))));
        Define(module, "AssemblyDictionary", il =>
        {
            // The library that the methods are compiled into.
            il.Emit(OpCodes.Ldstr, "HoardQuest.Game");
            Name(il, module.GetMethodMetadataToken(list));
        });
        module.CreateGlobalFunctions();
        library.Save(file);
        NameStaticConstructors(file);
        return methods.Length;

        int TokenOf(MethodBase method) => method is ConstructorInfo constructor
            ? module.GetMethodMetadataToken(constructor)
            : module.GetMethodMetadataToken((MethodInfo)method);
    }

    protected override void OnEventSourceCreated(EventSource eventSource)
    {
        if (eventSource.Name == Runtime)
        {
            EnableEvents(eventSource, EventLevel.Verbose, Compiler);
        }
    }

    protected override void OnEventWritten(EventWrittenEventArgs eventData)
    {
        if (eventData.EventName?.StartsWith("MethodLoadVerbose", StringComparison.Ordinal) == true
            && eventData.Payload is [ulong id, _, _, _, _, uint flags, ..]
            && (flags & (Dynamic | Generic)) == Generic)
        {
            lock (_methods)
            {
                _methods.Add(id);
            }
        }
    }

    private static MethodBase Find(nint id) =>
        (MethodBase)FindMethod.Invoke(null, [StubOf.Invoke(RuntimeMethodHandle.FromIntPtr(id), null)])!;

    private static bool IsPublished(MethodBase method) =>
        !$"{method.DeclaringType} {method}".Contains(nameof(Benchmarks), StringComparison.Ordinal);

    private static MethodBuilder Define(ModuleBuilder module, string name, Action<ILGenerator> write)
    {
        var function = module.DefineGlobalMethod(name, MethodAttributes.Public | MethodAttributes.Static, typeof(void), []);
        var il = function.GetILGenerator();
        write(il);
        il.Emit(OpCodes.Ret);
        return function;
    }

    /// <summary>
    /// Corrects the references to static constructors. PersistedAssemblyBuilder writes them like those to constructors of objects, and the
    /// compiler wouldn't find them.
    /// </summary>
    private static void NameStaticConstructors(string file)
    {
        byte[] bytes = File.ReadAllBytes(file);
        using PEReader library = new([.. bytes]);
        var reader = library.GetMetadataReader();
        int rowSize = reader.GetTableRowSize(TableIndex.MemberRef);
        int rows = library.PEHeaders.MetadataStartOffset + reader.GetTableMetadataOffset(TableIndex.MemberRef);
        // A row ends with its signature. The library's own functions have the right one: static, takes nothing, gives nothing.
        int size = reader.GetHeapSize(HeapIndex.Blob) > ushort.MaxValue ? sizeof(int) : sizeof(ushort);
        byte[] signature = BitConverter.GetBytes(
            reader.GetHeapOffset(reader.GetMethodDefinition(MetadataTokens.MethodDefinitionHandle(1)).Signature));
        foreach (var member in reader.MemberReferences)
        {
            if (reader.StringComparer.Equals(reader.GetMemberReference(member).Name, ".cctor"))
            {
                signature.AsSpan(0, size).CopyTo(bytes.AsSpan(rows + (reader.GetRowNumber(member) * rowSize) - size));
            }
        }

        File.WriteAllBytes(file, bytes);
    }

    private static void Name(ILGenerator il, int token)
    {
        il.Emit(OpCodes.Ldtoken, token);
        il.Emit(OpCodes.Pop);
    }
}
