/*
 * Has Notifications plan into a list of its own instead of the real manager, and draws the result
 * as an overlay. The text is read once when switched on, and its being non-empty is also what
 * marks the overlay as shown.
 */
using System.Globalization;
using System.Text;

namespace Lumora;

/// <summary>Lists for testers the reminders that would come if the game were minimised now.</summary>
public static class DebugReminders
{
    private const float LineHeight = 1.37f;

    private static string _list = "";

    public static bool IsShown
    {
        get => _list != "";
        set
        {
            // Removed first in either case, so that switching on twice does not draw twice.
            Overlay.Drawing -= Draw;
            _list = value ? Read() : "";
            if (value)
                Overlay.Drawing += Draw;
        }
    }

    public static string Read()
    {
        var list = new List();
        Notifications.Plan(list);
        return list.ToString();
    }

    private static void Draw()
    {
        var (top, size) = (Screen.Height * 0.1f, Screen.Height / 60);
        // Each reminder adds two line breaks, so two reminders give a height of 4 + 2.5 lines.
        Overlay.Area(new(0, top - size, Screen.Width, (_list.Count('\n') + 2.5f) * size * LineHeight), new(0, 0, 0, 0.7f));
        Overlay.Label(new(12, top, Screen.Width, Screen.Height), _list, size, Color.White);
    }

    private sealed class List : INotificationsManager
    {
        /// <summary>
        /// Sorted by time, then by id. The same id at the same time twice would throw.
        /// </summary>
        private readonly SortedList<(DateTime, string), string> _lines = [];

        public void Register(string id, string title, string message, DateTime fireTime) => _lines.Add((fireTime, id), $"{title}\n   {message}");
        public void RegisterRepeated(string id, string title, string message, TimeSpan interval) => Register(id, title, message, Clock.Now + interval);

        public override string ToString() => _lines.Aggregate(new StringBuilder("Reminders to come:"), static (text, line) =>
            text.Append(CultureInfo.InvariantCulture, $"\n{line.Key.Item1:ddd d MMM HH:mm}  {line.Value}")).ToString();
    }
}
