namespace Engine;

public enum AlertStyle { Neutral, Positive, Negative }

public readonly record struct AlertButton(string Text, AlertStyle Style = AlertStyle.Neutral);

/// <summary>A message box of the operating system, above the game.</summary>
public sealed class Alert
{
    /// <summary>The answer when the box has closed without a choice, such as when the program closes.</summary>
    public const int Dismissed = -1;

    private readonly TaskCompletionSource<int> _answer = new();

    private Alert(string title, string message, AlertButton[] buttons) => (Title, Message, Buttons) = (title, message, buttons);

    public string Title { get; }
    public string Message { get; }
    public IReadOnlyList<AlertButton> Buttons { get; }

    /// <summary>The boxes that wait for an answer, the oldest first. The host shows them between frames, and a test chooses itself.</summary>
    public static IReadOnlyList<Alert> Open => Game.Current.Part<OpenAlerts>().All;

    /// <summary>Shows a box. The task ends once, with the index of the chosen button or with <see cref="Dismissed"/>.</summary>
    public static Task<int> Show(string title, string message, params AlertButton[] buttons)
    {
        var alert = new Alert(title, message, buttons);
        var open = Game.Current.Part<OpenAlerts>();
        if (open.IsClosing)
            alert._answer.SetResult(Dismissed);
        else
            open.All.Add(alert);
        return alert._answer.Task;
    }

    public void Choose(int button)
    {
        // The box is removed before the answer is given, because whoever gets that may show the next one.
        if (Game.Current.Part<OpenAlerts>().All.Remove(this))
            _answer.SetResult(button);
    }

    private sealed class OpenAlerts
    {
        public readonly List<Alert> All = [];
        public bool IsClosing;

        public OpenAlerts() => Application.Quitting += () =>
        {
            IsClosing = true;
            foreach (var alert in All.ToArray())
                alert.Choose(Dismissed);
        };
    }
}
