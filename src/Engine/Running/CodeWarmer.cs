using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Compiles code on another thread before its first call, which would otherwise take up to 20 ms of a frame. A program that is compiled ahead needs
/// this too, because it lacks the lists, dictionaries and tasks of its own value types.
/// </summary>
public static class CodeWarmer
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly HashSet<string?> Asked = [];
    private static Task _work = Task.CompletedTask;

    /// <summary>
    /// Compiles this class, the rest of its namespace and all that they call, without running anything. It does so once in a process for each
    /// namespace, and only if there is a screen.
    /// </summary>
    public static void Prepare<T>()
    {
        if (Game.Current.Options.Gpu is null || !Asked.Add(typeof(T).Namespace))
            return;
        _work = _work.ContinueWith(static _ => Compile(typeof(T)), TaskScheduler.Default);
        _work.Forget();
    }

    /// <summary>
    /// Runs code on another thread, for what only running it compiles. It does so once in a process for each method, and only if there is a screen.
    /// </summary>
    public static void Run(Action trial)
    {
        if (Game.Current.Options.Gpu is not null && Asked.Add($"{trial.Method.DeclaringType}.{trial.Method.Name}"))
            Task.Run(trial).Forget();
    }

    internal static void Compile(Type first)
    {
        var walk = new Walk(first.Assembly);
        foreach (var type in first.Assembly.GetTypes().Where(type => type.Namespace == first.Namespace).Prepend(first))
            walk.From(type);
    }

    private sealed class Walk(Assembly home)
    {
        /// <summary>The deepest nesting of type arguments that is compiled, because a generic class can name ever longer forms of itself.</summary>
        private const int DeepestNesting = 4;

        /// <summary>
        /// The number of methods that are compiled between two pauses. Once no new method has come for 0.1 s, the runtime begins to count the calls
        /// of all that have, and blocks every first call meanwhile: after 30,000 methods in a row a frame would wait for 30 ms.
        /// </summary>
        private const int MethodsInARow = 3000;
        private static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(220);

        private static readonly HashSet<string> Common = ["MoveNext", "GetEnumerator", "get_Current", "Dispose", "get_Count", "get_Item", "get_Values", "get_MoveNextAction", "TryGetValue", "Equals", "GetHashCode", "ToList", "ToArray"];

        private readonly Dictionary<short, OperandType> _operands = typeof(OpCodes).GetFields()
            .Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value, static code => code.OperandType);
        private readonly HashSet<Assembly> _ours = [home, .. home.GetReferencedAssemblies().Select(Assembly.Load)
            .Where(static other => other == typeof(Walk).Assembly || other.GetReferencedAssemblies().Any(static name => name.Name == nameof(Engine)))];
        private readonly HashSet<Type> _made = [];
        private readonly Queue<MethodBase> _waiting = [];
        private readonly HashSet<MethodBase> _seen = [];
        /// <summary>The calls found in code without type arguments, where each call always means the same method.</summary>
        private readonly HashSet<(Module, int)> _calls = [];
        private int _prepared;

        public void From(Type type)
        {
            foreach (var method in type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared)))
                Add(method);
            while (_waiting.TryDequeue(out var method))
            {
                if (++_prepared % MethodsInARow == 0)
                    Thread.Sleep(Pause);
                try
                {
                    // PrepareMethod skips a virtual method that has no address yet.
                    method.MethodHandle.GetFunctionPointer();
                    RuntimeHelpers.PrepareMethod(method.MethodHandle, [.. ArgumentsOf(method).Select(static argument => argument.TypeHandle)]);
                    AddCallsOf(method);
                }
                catch (Exception e) when (e is ArgumentException or NotSupportedException or TypeLoadException or InvalidOperationException or InvalidProgramException)
                {
                    // The first call compiles the method instead.
                }
            }
        }

        private static Type[] ArgumentsOf(MethodBase method) => [.. method.DeclaringType!.GenericTypeArguments, .. method.IsGenericMethod ? method.GetGenericArguments() : []];
        private static int NestingOf(Type type) => 1 + type.GenericTypeArguments.Select(NestingOf).DefaultIfEmpty().Max();

        // The platform's assemblies are compiled already, except for their generic code with our value types.
        private bool IsOurs(Type type) => _ours.Contains(type.Assembly);
        private bool IsNew(Type argument) => argument.IsValueType && (IsOurs(argument) || argument.IsGenericType || argument.Namespace == "System.Numerics");

        private void Add(MethodBase method)
        {
            if (method is not { IsAbstract: false, ContainsGenericParameters: false, DeclaringType: { IsArray: false } type } || _seen.Contains(method))
                return;
            var arguments = ArgumentsOf(method);
            if (!(IsOurs(type) || arguments.Any(IsNew)) || arguments.Any(static argument => NestingOf(argument) > DeepestNesting))
                return;
            _seen.Add(method);
            _waiting.Enqueue(method);
            if (method.GetCustomAttribute<AsyncStateMachineAttribute>() is { } flow)
                AddOverridesOf(flow.StateMachineType);
            if (method.IsConstructor || type.IsGenericType)
                AddOverridesOf(type);
        }

        // Adds the virtual methods of a class that is created, because no call names them. Of the platform's classes, only the common ones are added.
        private void AddOverridesOf(Type type)
        {
            if (!_made.Add(type))
                return;
            foreach (var method in type.GetMethods(Declared))
                if (method.IsVirtual && (IsOurs(type) || Common.Contains(method.Name[(method.Name.LastIndexOf('.') + 1)..])))
                    Add(method);
            if (type.TypeInitializer is { } initializer)
                Add(initializer);
            // Dictionaries compare their keys with a comparer whose class only the runtime chooses.
            foreach (var key in type.GenericTypeArguments.Where(static argument => argument.IsEnum))
                AddOverridesOf(typeof(EqualityComparer<>).MakeGenericType(key).GetProperty(nameof(EqualityComparer<>.Default))!.GetValue(null)!.GetType());
        }

        private void AddCallsOf(MethodBase method)
        {
            var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
            var (ofType, ofMethod) = (method.DeclaringType!.GenericTypeArguments, method.IsGenericMethod ? method.GetGenericArguments() : []);
            var isPlain = ofType.Length + ofMethod.Length == 0;
            for (var at = 0; at < code.Length;)
            {
                var operand = _operands[code[at] == 0xFE ? (short)(code[at++] << 8 | code[at++]) : code[at++]];
                if (operand == OperandType.InlineMethod && BitConverter.ToInt32(code, at) is var call && (!isPlain || _calls.Add((method.Module, call))))
                    Add(method.Module.ResolveMethod(call, ofType, ofMethod)!);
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
}
