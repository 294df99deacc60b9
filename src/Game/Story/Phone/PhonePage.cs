namespace Lumora.Story;

/// <summary>Nola's phone, where her contacts are listed.</summary>
public sealed class PhonePage : Page
{
    [Stored] private HomeButton _homeButton = null!;

    public HomeButton HomeButton => _homeButton;

    protected override void OnCreate()
    {
        base.OnCreate();
        _homeButton.Click += static () => TransitionManager.OpenPage<MainPage>();
    }

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        // Whoever was new has been seen now.
        NarrativeDataManager.SetUnlockedPerson(Person.Unknown);
        _homeButton.SubscribeNotifications(ItemNotificationManager.HomeFromChat);
    }

    protected override void OnCloseStart()
    {
        _homeButton.UnsubscribeNotifications();
        base.OnCloseStart();
    }

    protected override Task DoShow(View? previousView) => Task.WhenAll(
        base.DoShow(previousView),
        MainTopBar.Instance?.DoShow(LayerHelper.Page, showSettings: true, showShop: false, showOffer: false, Currency.Likes, Currency.Stars, Currency.Bucks, Currency.Gems)
            ?? Task.CompletedTask);
}
