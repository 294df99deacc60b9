/*
 * Queues each reported step with its start time and draws the queue as rows on the overlay.
 * ShowStep attaches Draw when the first row arrives, and Draw detaches itself once the last has
 * expired, so nothing is drawn in between.
 */
using Lumora.Data;

namespace Lumora;

/// <summary>Shows testers each tutorial step that is reported: it slides in from the left, stays for two seconds and fades.</summary>
public static class TutorialStepDebugView
{
    private const int MostRows = 6;
    private const float ComeTime = 0.4f, StayTime = 2, GoTime = 0.2f;

    private static readonly Queue<(string Message, double Time)> Rows = [];

    public static bool IsEnabled
    {
        get => DebugConfig.ShowTutorialSteps;
        set => DebugConfig.ShowTutorialSteps = value;
    }

    /// <summary>The tutorial steps that are shown now, the oldest first.</summary>
    public static IEnumerable<string> Messages => Rows.Select(static row => row.Message);

    public static void ShowStep(string message)
    {
        if (!IsEnabled)
            return;
        // Checked before the row is added, so that Draw is attached only once.
        if (Rows.Count == 0)
            Overlay.Drawing += Draw;
        if (Rows.Count == MostRows)
            Rows.Dequeue();
        Rows.Enqueue((message, Clock.RealTime));
    }

    private static void Draw()
    {
        // All rows live equally long, 2.2 seconds, so the oldest expires first.
        while (Rows.TryPeek(out var oldest) && Clock.RealTime - oldest.Time >= StayTime + GoTime)
            Rows.Dequeue();
        if (Rows.Count == 0)
            Overlay.Drawing -= Draw;

        var unit = Screen.Width / 16f;
        foreach (var (index, (message, time)) in Rows.Index())
        {
            var age = (float)(Clock.RealTime - time);
            var come = Math.Min(1, age / ComeTime);
            var alpha = Math.Min(come, (StayTime + GoTime - age) / GoTime);
            // Slows down as it arrives: x is -1 unit at the start, 0.5 halfway through ComeTime
            // and 1 at its end.
            Vector2 place = new((2 * come * (2 - come) - 1) * unit, Screen.Height / 2f - index * 0.8f * unit);
            Overlay.Label(new(place.X, place.Y, Screen.Width, unit), message, (int)(0.55f * unit), new(1, 1, 0.4f, alpha));
        }
    }
}
