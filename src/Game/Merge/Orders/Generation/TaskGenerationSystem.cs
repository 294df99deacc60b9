using System.Text;

namespace Lumora.Merge;

/// <summary>The system that creates the orders of one board.</summary>
public sealed class TaskGenerationSystem(string containerId)
{
    public static DebugLogger Logger { get; } = new();

    public TaskGenerationSystemDataManager DataManager { get; } = new(containerId);

    /// <summary>
    /// The log of how orders are created, or null while it is switched off. Calling it with "?." also avoids building the texts then.
    /// </summary>
    internal static DebugLogger? Trace => DebugLogger.IsVerbose ? Logger : null;

    public void InitOnStartup() => DataManager.InitOnStartup();

    /// <summary>Collects log messages that explain, step by step, why a slot got its order or got none.</summary>
    public sealed class DebugLogger
    {
        private const string Title = "<color=#FFFF00>[TASK SYSTEM]</color>";

        private readonly StringBuilder _buffer = new();

        public enum Color { Default = 0, Yellow = 1, Red = 2 }

        public static bool IsVerbose { get; set; }

        public void Add(string message, Color color = Color.Default)
        {
            if (IsVerbose)
                _buffer.Append(Painted(message, color));
        }

        /// <summary>Writes all collected messages to the log, as one entry.</summary>
        public void Report()
        {
            if (_buffer.Length > 0)
                Report(_buffer.ToString());
        }

        /// <summary>Writes a single message to the log, and discards those that have been collected.</summary>
        public void Report(string message, Color color = Color.Default)
        {
            _buffer.Clear();
            if (IsVerbose)
                Log.Info($"{Title} {Painted(message, color)}");
        }

        private static string Painted(string message, Color color) => color switch
        {
            Color.Default => message,
            Color.Yellow => $"<color=#FFFF00>{message}</color>",
            Color.Red => $"<color=#FF0000>{message}</color>",
            _ => throw new ArgumentOutOfRangeException(nameof(color), color, null),
        };
    }
}
