using System.Runtime.CompilerServices;

namespace Engine;

public enum LogLevel { Info, Warning, Error, Exception }

public readonly record struct LogEntry(LogLevel Level, string Text, string? Stack, EngineObject? About);

/// <summary>The game's log. The host shows it, and whoever subscribes gets every entry.</summary>
public static class Log
{
    private sealed class State
    {
        public Action<LogEntry>? Written;
    }

    public static event Action<LogEntry> Written
    {
        add => Game.Current.Part<State>().Written += value;
        remove
        {
            if (Game.IsRunning)
                Game.Current.Part<State>().Written -= value;
        }
    }

    public static void Info(string text, EngineObject? about = null) => Write(new(LogLevel.Info, text, null, about));
    public static void Warning(string text, EngineObject? about = null) => Write(new(LogLevel.Warning, text, null, about));
    public static void Error(string text, EngineObject? about = null) => Write(new(LogLevel.Error, text, null, about));

    /// <param name="e">The exception to log.</param>
    /// <param name="source">The object in which it happened, or a handler that belongs to one.</param>
    public static void Exception(Exception e, object? source = null)
    {
        source = source is Delegate handler ? Owner(handler) : source;
        var name = source switch
        {
            null => "",
            EngineObject o => $"{o.Name}: ",
            _ => $"{source}: ",
        };
        Write(new(LogLevel.Exception, $"{name}{e.GetType().Name}: {e.Message}", e.ToString(), source as EngineObject));
    }

    // Finds the object that a handler belongs to. A lambda with local variables hangs on an object of the compiler's, which knows the one that wrote
    // it.
    private static object? Owner(Delegate handler)
    {
        if (handler.Target is not { } target)
            return handler.Method.DeclaringType;
        if (!target.GetType().IsDefined(typeof(CompilerGeneratedAttribute), false))
            return target;
        return target.GetType().GetField("<>4__this")?.GetValue(target) ?? handler.Method.DeclaringType?.DeclaringType;
    }

    private static void Write(LogEntry entry)
    {
        Action<LogEntry>? written = null;
        try
        {
            written = Game.Current.Part<State>().Written;
        }
        catch (InvalidOperationException)
        {
            // Between two games nobody listens, and the entry goes to the console.
        }
        if (written is null)
            Console.Error.WriteLine(entry.Stack ?? entry.Text);
        foreach (var handler in Delegate.EnumerateInvocationList(written))
        {
            try
            {
                handler(entry);
            }
            catch (Exception e)
            {
                Console.Error.WriteLine(e);
            }
        }
    }
}
