using Lumora.House;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>A step of a lesson that leads over the main page.</summary>
public abstract class HomeStep(TutorialId lesson, TutorialRunner.AnalyticsHelper analytics, Person speaker) : HouseStep(lesson, analytics, speaker)
{
    private readonly TutorialRunner.AnalyticsHelper _analytics = analytics;

    protected static MainPage Home => BasePage.GetPage<MainPage>()!;

    /// <summary>Keeps offers away from the main page until the lesson ends, however that happens.</summary>
    protected void HoldOffersBack()
    {
        OfferManager.DisabledPopupOffersOnMainPage = true;
        WhileRunning.Register(static () => OfferManager.DisabledPopupOffersOnMainPage = false);
    }

    protected override void Report(string step) => _analytics.Step(step);

    /// <summary>Opens the main page in place of the page that was asked for, and waits until it is open.</summary>
    protected Task OpenHome(ViewParam? asked)
    {
        var isOpen = false;
        Action goOn = () => isOpen = true;
        BasePage.Open<MainPage>(new MainPage.MainPageParams { Opened = goOn, Rejected = goOn, Dropped = goOn }.InPlaceOf(asked));
        return Wait.Until(() => isOpen, WhileRunning);
    }

    /// <summary>Waits until the player presses a button. The button's own action follows.</summary>
    protected async Task AwaitPress(BaseButton button, string report)
    {
        await TutorialMask.ShowAround(button.Collider!.Bounds).WaitAsync(WhileRunning);
        var isPressed = false;
        PointAt(button, () =>
        {
            isPressed = true;
            Report(report);
            TutorialMask.Hide().Forget();
        });
        await Wait.Until(() => isPressed, WhileRunning);
    }

    /// <summary>Leads from a room to the main page, and waits until that is open.</summary>
    protected async Task AwaitWayHome(string report)
    {
        await AwaitPress(BasePage.GetPage<RoomPage>()!.HomeButton, report);
        await Wait.Until(static () => BasePage.IsOpened<MainPage>(), WhileRunning);
        await UntilCalm();
    }

    /// <summary>Shows a speech and waits until the player closes it by a tap anywhere.</summary>
    protected Task TellAndWait(string text, ChatEmotion emotion, Vector3 place, string report, Action? opened = null)
    {
        var isOver = false;
        Tell(text, emotion, place, report, () => isOver = true, opened);
        return Wait.Until(() => isOver, WhileRunning);
    }
}
