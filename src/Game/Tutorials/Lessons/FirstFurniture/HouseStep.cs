using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A step of a lesson about the house, which Dera teaches as a rule.</summary>
public abstract class HouseStep(TutorialId lesson, TutorialRunner.AnalyticsHelper analytics, Person speaker = Person.Dera) : TutorialStep(lesson)
{
    /// <summary>No page changes, no curtain hangs, and nothing is being carried out.</summary>
    protected Task UntilCalm() =>
        Wait.Until(static () => !BasePage.OpenInProgress && Fade.Overlay == null && !Blocker.IsAnyShown, WhileRunning);

    protected virtual void Report(string step) => analytics.AutoIncrementStep(step);

    /// <summary>Until a tap anywhere.</summary>
    /// <param name="report">Sent with the tap.</param>
    protected void Tell(string text, ChatEmotion emotion, Vector3 place, string report, Action closed, Action? opened = null)
    {
        // Lit without it, the speech could not be seen.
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

    /// <summary>Until she has tapped the button, which does its own work behind this.</summary>
    /// <param name="depth">How far before the button the hand stands. The top bar is nearer than the rest.</param>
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

    /// <summary>For one tap.</summary>
    protected void PointAt(BaseButton button, Action tapped, float depth = 20)
    {
        TutorialHand.DoPointTo(button, Vector2.Zero, depth).Forget();
        TutorialHighLight.SetTutorialButtonClick(button, () =>
        {
            // It was broken off, and the button has kept this until now.
            if (WhileRunning.IsCancellationRequested)
                return;
            TutorialHand.DoHide().Forget();
            tapped();
        });
    }
}
