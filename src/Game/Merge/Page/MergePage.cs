using Lumora.Data;
using Lumora.House;
using Lumora.Online;
using Lumora.Story;

namespace Lumora.Merge;

/// <summary>The page of a board. The game on it lives from the start of the opening until the page has closed.</summary>
public class MergePage : Page
{
    /// <summary>The place of the home button without a storage: that of the storage, and small enough to fit below the sort button.</summary>
    private static readonly Vector2 HomeWithoutStorage = new(-13.22f, -0.66f);
    private const float HomeScaleWithoutStorage = 0.82f;

    [Stored] private HomeButton _homeButton = null!;
    [Stored] private GameController _gameController = null!;
    [Stored] private Image _backgroundImage = null!;
    [Stored] private Sprite _defaultBackgroundSprite = null!;

    public HomeButton HomeButton => _homeButton;

    protected Image Background => _backgroundImage;

    protected virtual Currency[] TopBarCurrencies => [Currency.Bucks, Currency.Gems, Currency.Energy, Currency.Stars];

    protected override IEnumerable<Sprite?> OwnPictures => base.OwnPictures.Concat(BoardPreloader.Customers.SelectMany(static customer => customer.Sprites));

    protected virtual void OnHomeButtonClick() => TransitionManager.OpenPage<MainPage>();

    protected override void OnCreate()
    {
        base.OnCreate();
        _homeButton.Click += OnHomeButtonClick;
        if (MergeGrid.HasSecondField && !ConstantsConfig.EnableStorage)
        {
            _homeButton.Transform.LocalPosition = new(HomeWithoutStorage, _homeButton.Transform.LocalPosition.Z);
            _homeButton.Transform.SetLocalScaleXY(HomeScaleWithoutStorage);
        }
    }

    protected override Task OnCreateAsync()
    {
        _backgroundImage.Sprite = _defaultBackgroundSprite;
        foreach (var image in AllBelow<Image>())
            image.Sprite?.Prepare();
        Sounds.Merge.merge_music?.Prepare();
        return Task.CompletedTask;
    }

    // The board is built behind the curtain, over several frames. Building and showing it in one frame would take 25 ms.
    protected override async Task OnBeforeOpenStartAsync(ViewParam? param)
    {
        await base.OnBeforeOpenStartAsync(param);
        if (Game.Current.Options.Gpu is not null)
        {
            // A garbage collection takes several times as long as a move. After this one, about a hundred moves need none.
            GC.Collect(0);
            await Wait.NextFrame(Alive);
        }
        // Tokens answer touches by themselves.
        GlobalEventHandlers.IsEnabled = false;
        HouseManager.SetScrollEnabled(rooms: false, roomParts: false);
        await _gameController.CreateGameInTwoFrames();
        await Wait.NextFrame(Alive);
    }

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        _gameController.OnPageOpenStart();
        MainTopBar.Instance?.DoShow(LayerHelper.Page, showSettings: false, showShop: true, showOffer: true, TopBarCurrencies).Forget();
        Sounds.Merge.merge_music.PlayMusic();
        _homeButton.SubscribeNotifications(ConstantsConfig.IsLinearFlow ? ItemNotificationManager.Missions : ItemNotificationManager.Home);
        Analytics.TrackMergeLevelStarted();
    }

    protected override async Task DoShow(View? previousView)
    {
        await base.DoShow(previousView);
        await _gameController.DoShowGame();
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        _gameController.OnPageOpenComplete();
    }

    protected override void OnCloseStart()
    {
        _homeButton.UnsubscribeNotifications();
        if (!StoryManager.IsRunning)
            Sounds.Home.home_theme_2.PlayMusic();
        base.OnCloseStart();
    }

    // The top bar stays on the way to any other page, and that page decides what the bar shows.
    protected override Task DoHide(View? nextView) => Task.WhenAll(
        base.DoHide(nextView),
        nextView is PhonePage or ChoicesPage or EmptyPage && MainTopBar.Instance is { } bar ? bar.DoHide() : Task.CompletedTask);

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        GlobalEventHandlers.IsEnabled = true;
        _gameController.ReleaseGame();
        CurrencyFlyFx.ClearLayer(LayerHelper.Page);
    }
}
