using Lumora.House;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A step on the board in which one person speaks. From there it may lead home or to the phone.</summary>
public abstract class MentorStep(TutorialId lesson, Person person) : TutorialStep(lesson)
{
    /// <summary>
    /// How long the step waits for the invitation to the phone, in seconds. It comes only when the stars of the last order have been counted.
    /// </summary>
    private const double InvitationTime = 2;

    private static BaseButton? Invitation =>
        GameService.CurrentGameContainer.GameController is { } board && board != null
        && board.GetMechanics<TasksMechanics>()?.NotificationViewsHandler?.ChatNotification is { } view && view != null ? view.Button : null;

    /// <summary>Parameters for opening the board's page. They can hide the home button, which is shown again when the page has closed.</summary>
    internal static ViewParam BoardParam(bool hidesHome, Action opened) => new()
    {
        Open = hidesHome ? static () => BasePage.GetPage<MergePage>()!.HomeButton.Hide() : null,
        Opened = opened,
        Closed = static () => BasePage.GetPage<MergePage>()?.HomeButton.Show(),
    };

    protected MentorMessageBox.MessageParams Speech(string text, ChatEmotion emotion, Vector3 place) =>
        new() { Person = person, Emotion = emotion, Text = text, Position = place };

    /// <summary>Shows a speech that says what to do, and completes the step when that is done.</summary>
    protected void SayAndAwait(string text, Func<Task> deed)
    {
        var speech = Speech(text, ChatEmotion.Normal, new(0, 6, 0));
        speech.Opened = () => Await(deed).Forget();
        speech.Closed = speech.Rejected = speech.Dropped = OnCompleted;
        Say(speech);
    }

    /// <summary>Waits until the reward of an order has been counted.</summary>
    protected Task UntilPaid(Currency currency) => Wait.Until(() => MainTopBar.Get(currency) is not { IsAnimationPlaying: true }, WhileRunning);

    /// <summary>Shows the home button, and lets the hand point at it until it is pressed.</summary>
    protected async Task LeadHome(Action tapped)
    {
        var home = BasePage.GetPage<MergePage>()!.HomeButton;
        await TutorialMask.ShowWith(home).WaitAsync(WhileRunning);
        AwaitTap(home, tapped);
    }

    /// <summary>Lets the hand point at the invitation to the phone or, if there is none, at the home button.</summary>
    /// <param name="speech">The speech that calls the player to the phone.</param>
    /// <param name="appeared">Called when the speech has opened.</param>
    /// <param name="tapped">Called with the press, before the button's own action. It says whether the button leads to the phone.</param>
    protected async Task LeadToPhone(MentorMessageBox.MessageParams speech, Action? appeared, Action<bool> tapped)
    {
        var latest = Clock.RealTime + InvitationTime;
        await Wait.Until(() => Invitation != null || Clock.RealTime > latest, WhileRunning);
        speech.Opened = () =>
        {
            TutorialHighLight.HighlightMessageBox<MentorMessageBox>();
            appeared?.Invoke();
            PointOut().Forget();
        };
        speech.Closed = TutorialHighLight.UnhighlightMessageBox<MentorMessageBox>;
        speech.Rejected = speech.Dropped = () => PointOut().Forget();
        Say(speech);

        async Task PointOut()
        {
            var (invitation, home) = (Invitation, BasePage.GetPage<MergePage>()!.HomeButton);
            if (invitation == null)
                home.Show();
            var button = invitation ?? home;
            await TutorialMask.Show(button).WaitAsync(WhileRunning);
            AwaitTap(button, () =>
            {
                BaseMessageBox.CloseLast();
                TutorialHighLight.Unhighlight();
                BasePage.OpenComplete += OnPhoneOpened;
                tapped(invitation != null);
                // The next lesson may have begun in the call above. It narrows the touches again when its page has opened.
                TutorialHighLight.ResetCameraLayer();
            });
        }
    }

    private static void AwaitTap(BaseButton button, Action tapped)
    {
        TutorialHand.DoPointTo(button).Forget();
        TutorialHighLight.SetTutorialButtonClick(button, () =>
        {
            // Hand and dark go first, because a lesson that waits for this one may begin in the callback.
            TutorialHand.DoHide().Forget();
            TutorialMask.Hide().Forget();
            tapped();
        });
    }

    private static void OnPhoneOpened(BasePage page)
    {
        if (page is not PhonePage)
            return;
        BasePage.OpenComplete -= OnPhoneOpened;
        HouseManager.Unload();
    }

    private async Task Await(Func<Task> deed)
    {
        await deed();
        // What is already done ends while the message box is still opening, when it cannot be closed.
        await Wait.NextFrame(WhileRunning);
        BaseMessageBox.CloseLast();
    }
}
