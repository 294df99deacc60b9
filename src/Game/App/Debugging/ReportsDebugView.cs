using Lumora.Online;
using Newtonsoft.Json;

namespace Lumora;

/// <summary>Shows testers the last analytics reports as they were written, the newest first. The game can be played below it.</summary>
public static class ReportsDebugView
{
    /// <summary>The number of lines that fit on the screen.</summary>
    private const int LinesOfScreen = 92;
    /// <summary>The number of letters that fit in a line on average.</summary>
    private const int LettersOfLine = 126;
    private static readonly Color Ground = new(0.1f, 0.05f, 0.15f, 0.75f);

    private static readonly List<(string Text, Color Color)> Rows = [];
    private static Report? _newest;

    public static bool Show
    {
        get;
        set
        {
            Overlay.Drawing -= Draw;
            if (field = value)
                Overlay.Drawing += Draw;
        }
    }

    /// <summary>The lines of the reports as they are shown.</summary>
    public static IEnumerable<string> Lines => Rows.Select(static row => row.Text);

    private static void Draw()
    {
        var reports = PKBridgeManager.Instance.Native.Reports.Latest;
        if (reports.LastOrDefault() != _newest)
            Read(reports);
        var height = (float)Screen.Height / LinesOfScreen;
        Overlay.Area(new(0, 0, Screen.Width, height * (Rows.Count + 1)), Ground);
        foreach (var (index, (text, color)) in Rows.Index())
            Overlay.Label(new(height, height * (index + 0.5f), Screen.Width, height), text, (int)(height * 0.75f), color);
    }

    private static void Read(IReadOnlyCollection<Report> reports)
    {
        _newest = reports.Last();
        Rows.Clear();
        foreach (var (index, report) in reports.Reverse().Index())
            foreach (var line in Describe(report).Chunk(LettersOfLine))
                Rows.Add((new(line), index % 2 == 0 ? Color.White : new(1, 0.85f, 0.5f)));
    }

    private static string Describe(Report report) => $"{report.Time:HH:mm:ss}  {report.Method}  " + string.Join("  ", report.ToJsonObject().Properties()
        .Skip(2).Select(static argument => $"{argument.Name}: {argument.Value.ToString(Formatting.None).Replace("\"", "")}"));
}
