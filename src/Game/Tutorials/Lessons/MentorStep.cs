using Lumora.House;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A step on the board, in which one person speaks. It may lead on from there: home, or to the phone.</summary>
public abstract class MentorStep(TutorialId lesson, Person person) : TutorialStep(lesson)
{
    /// <summary>Seconds until an invitation has come. Its stars are counted first, and then the strip must rest.</summary>
    private const double InvitationTime = 2;

    private static BaseButton? Invitation =>
        GameService.CurrentGameContainer.GameController is { } board && board != null
        && board.GetMechanics<TasksMechanics>()?.NotificationViewsHandler?.ChatNotification is { } view && view != null ? view.Button : null;

    /// <summary>For the board's page, which has its way home again when it has closed.</summary>
    internal static ViewParam BoardParam(bool hidesHome, Action opened) => new()
    {
        Open = hidesHome ? static () => BasePage.GetPage<MergePage>()!.HomeButton.Hide() : null,
        Opened = opened,
        Closed = static () => BasePage.GetPage<MergePage>()?.HomeButton.Show(),
    };

    protected MentorMessageBox.MessageParams Speech(string text, ChatEmotion emotion, Vector3 place) =>
        new() { Person = person, Emotion = emotion, Text = text, Position = place };

    /// <summary>Says what to do, and goes on when it is done.</summary>
    protected void SayAndAwait(string text, Func<Task> deed)
    {
        var speech = Speech(text, ChatEmotion.Normal, new(0, 6, 0));
        speech.Opened = () => Await(deed).Forget();
        speech.Closed = speech.Rejected = speech.Dropped = OnCompleted;
        Say(speech);
    }

    /// <summary>What an order has paid is counted.</summary>
    protected Task UntilPaid(Currency currency) => Wait.Until(() => MainTopBar.Get(currency) is not { IsAnimationPlaying: true }, WhileRunning);

    /// <summary>The home button comes, and the hand waits for its press.</summary>
    protected async Task LeadHome(Action tapped)
    {
        var home = BasePage.GetPage<MergePage>()!.HomeButton;
        await TutorialMask.ShowWith(home).WaitAsync(WhileRunning);
        AwaitTap(home, tapped);
    }

    /// <summary>The hand points at the invitation to the phone or, when there is none, at the way home.</summary>
    /// <param name="speech">Calls her there.</param>
    /// <param name="appeared">She has been called.</param>
    /// <param name="tapped">Whether to the phone. The button does its own work behind this.</param>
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
                // The next lesson may have begun in there. It takes the screen again when its page has come.
                TutorialHighLight.ResetCameraLayer();
            });
        }
    }

    private static void AwaitTap(BaseButton button, Action tapped)
    {
        TutorialHand.DoPointTo(button).Forget();
        TutorialHighLight.SetTutorialButtonClick(button, () =>
        {
            // First: who waits for this lesson may begin in here.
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
        // What is done at once is done inside the box's own opening, where it cannot be closed.
        await Wait.NextFrame(WhileRunning);
        BaseMessageBox.CloseLast();
    }
}
