namespace Lumora.Tutorials;

/// <summary>Brings questions of the game itself before a running lesson, where they can be touched.</summary>
public static class LessonQuestions
{
    /// <summary>Before everything that lessons show, and behind the curtain.</summary>
    private const float Front = -36;

    /// <summary>With the depth at which each stands otherwise.</summary>
    private static readonly Dictionary<View, float> Lifted = [];
    /// <summary>A question has closed for another popup, which may still have to be loaded.</summary>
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

    /// <summary>For a box that must not wait until somebody has finished speaking. Call it right before the box is opened.</summary>
    public static bool MakeRoom()
    {
        if (BaseMessageBox.Top is not MentorMessageBox { ViewState: ViewState.Opening or ViewState.Opened } mentor)
            return false;
        _interrupted ??= (mentor.StepAside(), TutorialController.CurrentRunner);
        return true;
    }

    /// <summary>False when it stands there already.</summary>
    internal static bool Lift(View view)
    {
        if (!Lifted.TryAdd(view, view.Position.Z))
            return false;
        TutorialHighLight.IsDimmed = true;
        view.Position = view.Position with { Z = MathF.Min(view.Position.Z, Front) };
        view.Object.SetLayer(LayerHelper.Tutorial, withChildren: true);
        return true;
    }

    // What a question leads to, such as the shop, belongs to it. What the lesson has lit itself does not.
    private static void OnOpenStart(View view)
    {
        var follows = Lifted.Count > 0 || _leadsOn;
        if (view is BasePopup)
            _leadsOn = false;
        if (TutorialHighLight.IsTutorialCameraEnabled && (view is IAskedInLessons || (follows && !IsLit(view))))
            Lift(view);
    }

    // One that opens again already, for the next question, stays in reach.
    private static void OnCloseComplete(View view)
    {
        if (view.ViewState != ViewState.Opening)
            Lower(view);
    }

    private static bool IsLit(View view) =>
        view is MentorMessageBox || TutorialHighLight.HighlightedObjects.Keys.Any(lit => lit != null && lit.Root == view.Object.Root);

    /// <summary>Also for a lesson about the question itself, which lights what it teaches.</summary>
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

    // A lesson begins, or takes the screen again, behind a question or any other box; or it ends before the answer.
    private static void OnCameraChanged(bool isNarrowed)
    {
        if (!isNarrowed)
            foreach (var view in Lifted.Keys.ToArray())
                Lower(view);
        if (isNarrowed && BaseMessageBox.Top is { } box && !IsLit(box))
            Lift(box);
        if (isNarrowed && BasePopup.Top is IAskedInLessons)
            Lift(BasePopup.Top);
    }
}
