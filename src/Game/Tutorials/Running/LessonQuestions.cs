namespace Lumora.Tutorials;

/// <summary>
/// Brings views with questions of the game itself, which must be answered at once, in front of a running lesson, where they can be touched.
/// </summary>
public static class LessonQuestions
{
    /// <summary>The depth of the game's questions during a lesson: nearer than everything that lessons show, and behind the loading screen.</summary>
    private const float Front = -36;

    /// <summary>The views that have been brought in front of the running lesson, each with its usual depth.</summary>
    private static readonly Dictionary<View, float> Lifted = [];
    /// <summary>The classes of the popups that had been asked for when the touches were narrowed, and had not begun to open.</summary>
    private static List<Type> _waiting = [];
    /// <summary>Whether a question of the game has closed to make way for another popup, which may still be loading.</summary>
    private static bool _leadsOn;
    private static (MentorMessageBox.MessageParams Speech, TutorialRunner? Lesson)? _interrupted;

    internal static void Init()
    {
        BasePopup.OpenStart += static popup => OnOpenStart(popup);
        BaseMessageBox.OpenStart += static box => OnOpenStart(box);
        BasePopup.CloseComplete += static popup => OnCloseComplete(popup);
        BaseMessageBox.CloseComplete += static box =>
        {
            OnCloseComplete(box);
            if (box is IAskedInLessons)
                SpeakOn();
        };
        TutorialHighLight.TutorialCameraChanged += OnCameraChanged;
    }

    /// <summary>
    /// Closes a speech for a message box that cannot wait for its end, and shows it again later. Call it right before the box is opened.
    /// False if nobody speaks.
    /// </summary>
    public static bool MakeRoom()
    {
        if (BaseMessageBox.Top is not MentorMessageBox { ViewState: ViewState.Opening or ViewState.Opened } mentor)
            return false;
        _interrupted ??= (mentor.StepAside(), TutorialController.CurrentRunner);
        return true;
    }

    /// <summary>Brings a view in front of the running lesson. False if it is there already.</summary>
    internal static bool Lift(View view)
    {
        if (!Lifted.TryAdd(view, view.Position.Z))
            return false;
        TutorialHighLight.IsDimmed = true;
        view.Position = view.Position with { Z = MathF.Min(view.Position.Z, Front) };
        view.Object.SetLayer(LayerHelper.Tutorial, withChildren: true);
        return true;
    }

    // Whatever a question leads to, such as the shop, comes forward as well, but not what the lesson itself has lit. So does a popup that
    // the player had called before the lesson, and that opens only now.
    private static void OnOpenStart(View view)
    {
        var follows = Lifted.Count > 0 || _leadsOn;
        if (view is BasePopup)
            _leadsOn = false;
        if (TutorialHighLight.IsTutorialCameraEnabled && (view is IAskedInLessons || _waiting.Remove(view.Type) || (follows && !IsLit(view))))
            Lift(view);
    }

    // A view that is already opening again for the next question stays in front.
    private static void OnCloseComplete(View view)
    {
        if (view.ViewState != ViewState.Opening)
            Lower(view);
    }

    private static bool IsLit(View view) =>
        view is MentorMessageBox || TutorialHighLight.HighlightedObjects.Keys.Any(lit => lit != null && lit.Root == view.Object.Root);

    /// <summary>Puts a view back to its usual depth. A lesson about the question itself calls this as well, and lights what it teaches.</summary>
    internal static void Lower(View view)
    {
        if (!Lifted.Remove(view, out var home))
            return;
        _leadsOn |= view is BasePopup && !BasePopup.IsStackEmpty && BasePopup.Top == null;
        if (view != null)
        {
            view.Position = view.Position with { Z = home };
            view.Object.SetLayer(LayerManager.GetLayer(view.Type), withChildren: true);
        }
        TutorialHighLight.IsDimmed = Lifted.Count > 0;
    }

    private static void SpeakOn()
    {
        if (_interrupted is not { } interrupted)
            return;
        _interrupted = null;
        if (interrupted.Lesson == TutorialController.CurrentRunner)
            BaseMessageBox.Open<MentorMessageBox>(interrupted.Speech);
    }

    // A lesson may begin or narrow the touches again behind a question or another message box, and it may end before the answer.
    private static void OnCameraChanged(bool isNarrowed)
    {
        _waiting = [.. BasePopup.Awaited];
        if (!isNarrowed)
            foreach (var view in Lifted.Keys.ToArray())
                Lower(view);
        if (isNarrowed && BaseMessageBox.Top is { } box && !IsLit(box))
            Lift(box);
        if (isNarrowed && BasePopup.Top is IAskedInLessons)
            Lift(BasePopup.Top);
    }
}
