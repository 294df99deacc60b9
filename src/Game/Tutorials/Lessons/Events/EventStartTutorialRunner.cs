namespace Lumora.Tutorials;

/// <summary>A lesson about an event's first invitation: it lights the button that leads there until the player presses it.</summary>
public abstract class EventStartTutorialRunner<T>(TutorialId id, string name, string triggered, string completed) : TutorialRunner where T : BasePopup
{
    private sealed class OpenPageStep(EventStartTutorialRunner<T> lesson) : TutorialStep(lesson.Id)
    {
        /// <summary>Where the hand stands on the button: right of its label, and high enough for a button at the foot of the screen.</summary>
        private static readonly Vector2 HandPlace = new(2.2f, 0.4f);

        private static T? Popup => BasePopup.Top is T { ViewState: ViewState.Opened } popup ? popup : null;
        private static bool IsGone => BasePopup.Top is { } other ? other is not T && BasePopup.Stack.All(static next => next.Type != typeof(T)) : BasePopup.IsStackEmpty;

        public override void Prepare()
        {
            OnStarted();
            OpenPage().Forget();
        }

        // A question of the game itself may take the popup's place, and the popup then opens again. When its event ends, it is gone for good.
        private async Task OpenPage()
        {
            while (Popup is { } popup)
            {
                var button = lesson.GetButton(popup);
                TutorialHighLight.SetTutorialButtonClick(button, OnButtonClicked);
                TutorialHand.DoPointTo(button, HandPlace, 20).Forget();
                TutorialMask.ShowInvitation(button).Forget();
                await Wait.Until(static () => Popup is null, WhileRunning);
                StopPointing();
                await Wait.Until(static () => Popup is not null || IsGone, WhileRunning);
            }
            OnCompleted();
        }

        private void OnButtonClicked()
        {
            // The button may have been lit twice, and the first press has completed the step.
            if (WhileRunning.IsCancellationRequested)
                return;
            StopPointing();
            OnCompleted();
        }

        private static void StopPointing()
        {
            TutorialHighLight.Unhighlight();
            TutorialHand.DoHide().Forget();
            TutorialMask.Hide().Forget();
        }
    }

    private readonly AnalyticsHelper _analytics = new(name);

    public override TutorialId Id => id;
    public override TutorialQueue Queue { get; } = [];

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new OpenPageStep(this));
        Subscribe();
    }

    public override void Subscribe() => BasePopup.OpenComplete += OnPopupOpened;
    public override void Unsubscribe() => BasePopup.OpenComplete -= OnPopupOpened;

    public override void OnStarted()
    {
        base.OnStarted();
        _analytics.Step(triggered);
    }

    public override void OnCompleted()
    {
        base.OnCompleted();
        _analytics.Step(completed);
    }

    protected abstract BaseButton GetButton(T popup);

    private void OnPopupOpened(BasePopup popup)
    {
        // An invitation without any time left closes at once.
        if (popup is not T { ViewState: ViewState.Opened } || TutorialController.IsRunning)
            return;
        Unsubscribe();
        Start();
    }
}
