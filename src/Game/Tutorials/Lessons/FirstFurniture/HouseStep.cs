using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A step of a lesson about the house. Unless a step names somebody else, Dera speaks.</summary>
public abstract class HouseStep(TutorialId lesson, TutorialRunner.AnalyticsHelper analytics, Person speaker = Person.Dera) : TutorialStep(lesson)
{
    /// <summary>Waits until no page is changing, no loading screen is shown and no input is blocked.</summary>
    protected Task UntilCalm() =>
        Wait.Until(static () => !BasePage.OpenInProgress && Fade.Overlay == null && !Blocker.IsAnyShown, WhileRunning);

    protected virtual void Report(string step) => analytics.AutoIncrementStep(step);

    /// <summary>Shows a speech that the player closes by a tap anywhere.</summary>
    /// <param name="report">The step that is reported with the tap.</param>
    protected void Tell(string text, ChatEmotion emotion, Vector3 place, string report, Action closed, Action? opened = null)
    {
        // Without the lesson's own layer a highlighted speech would not be drawn.
        TutorialHighLight.SetTutorialCameraLayer();
        Say(new()
        {
            Person = speaker,
            Emotion = emotion,
            Text = text,
            Position = place,
            CloseOnClick = true,
            Opened = () =>
            {
                TutorialHighLight.HighlightMessageBox<MentorMessageBox>();
                opened?.Invoke();
            },
            Close = () => Report(report),
            Closed = End,
            Rejected = End,
            Dropped = End,
        });

        void End()
        {
            TutorialHighLight.UnhighlightMessageBox<MentorMessageBox>();
            closed();
        }
    }

    /// <summary>Shows a speech and points at a button until the player taps it. The button's own action follows.</summary>
    /// <param name="depth">How much nearer than the button the hand stands, in units of the world. A button of the top bar needs less, because it is
    /// nearer itself.</param>
    protected void TellToTap(BaseButton button, string text, ChatEmotion emotion, Vector3 place, Action tapped, Action? closed = null, float depth = 20)
    {
        Say(new()
        {
            Person = speaker,
            Emotion = emotion,
            Text = text,
            Position = place,
            Opened = () => PointAt(button, () =>
            {
                tapped();
                BaseMessageBox.CloseLast();
            }, depth),
            Closed = closed,
            Rejected = PointWithoutWords,
            Dropped = PointWithoutWords,
        });

        void PointWithoutWords() => PointAt(button, () =>
        {
            tapped();
            closed?.Invoke();
        }, depth);
    }

    /// <summary>Points at a button until the player taps it once.</summary>
    protected void PointAt(BaseButton button, Action tapped, float depth = 20)
    {
        TutorialHand.DoPointTo(button, Vector2.Zero, depth).Forget();
        TutorialHighLight.SetTutorialButtonClick(button, () =>
        {
            // The lesson was broken off, and the button has kept this handler until now.
            if (WhileRunning.IsCancellationRequested)
                return;
            TutorialHand.DoHide().Forget();
            tapped();
        });
    }
}
