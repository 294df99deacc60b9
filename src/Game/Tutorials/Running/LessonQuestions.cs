namespace Lumora.Tutorials;

/// <summary>Marks what the game must ask at any moment: a lesson steps back until it has been answered.</summary>
public interface IAskedInLessons;

/// <summary>Brings questions of the game itself before a running lesson, where they can be touched.</summary>
public static class LessonQuestions
{
    /// <summary>Before everything that lessons show, and behind the curtain.</summary>
    private const float Front = -36;

    private static View? _lifted;
    private static float _home;
    private static (MentorMessageBox.MessageParams Speech, TutorialRunner? Lesson)? _interrupted;

    internal static void Init()
    {
        BasePopup.OpenStart += static popup => LiftQuestion(popup);
        BaseMessageBox.OpenStart += static box => LiftQuestion(box);
        BasePopup.CloseComplete += static popup => Lower(popup);
        BaseMessageBox.CloseComplete += static box =>
        {
            Lower(box);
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

    /// <summary>False when another one stands there.</summary>
    internal static bool Lift(View view)
    {
        if (_lifted != null)
            return false;
        _lifted = view;
        TutorialHighLight.IsDimmed = true;
        _home = view.Position.Z;
        view.Position = view.Position with { Z = MathF.Min(_home, Front) };
        view.Object.SetLayer(LayerHelper.Tutorial, withChildren: true);
        return true;
    }

    private static void LiftQuestion(View view)
    {
        if (view is IAskedInLessons && TutorialHighLight.IsTutorialCameraEnabled)
            Lift(view);
    }

    private static void Lower(View view)
    {
        if (_lifted is null || !ReferenceEquals(_lifted, view))
            return;
        _lifted = null;
        if (view != null)
        {
            view.Position = view.Position with { Z = _home };
            view.Object.SetLayer(LayerManager.GetLayer(view.Type), withChildren: true);
        }
        TutorialHighLight.IsDimmed = false;
    }

    private static void SpeakOn()
    {
        if (_interrupted is not { } interrupted)
            return;
        _interrupted = null;
        if (interrupted.Lesson == TutorialController.CurrentRunner)
            BaseMessageBox.Open<MentorMessageBox>(interrupted.Speech);
    }

    // The lesson begins, or takes the screen again, behind a question; or it ends before the answer.
    private static void OnCameraChanged(bool isNarrowed)
    {
        if (!isNarrowed && _lifted is { } lifted)
            Lower(lifted);
        if (!isNarrowed)
            return;
        if (BaseMessageBox.Top is { } box)
            LiftQuestion(box);
        if (BasePopup.Top is { } popup)
            LiftQuestion(popup);
    }
}
