/*
 * Dresses Nola in response to the cards' static events. Preview only changes the skin she shows
 * and sets _isChanged; Buy, Take and TakeForVideo go on to Keep, which clears that flag and turns
 * the card into an owned one, and then record the look as used. ResetLook undoes whatever is still
 * marked as tried on, at each change of tab or filter and on closing. OnOpenStart and OnCloseStart
 * mirror each other, so every subscription made in one must be removed in the other.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Online;

namespace Lumora.Heroine;

/// <summary>
/// The page with wardrobe and salon, over the house. A look that is only tried on lasts until the next tab or filter, or until the page closes.
/// </summary>
public sealed class SkinsPage : Page, IHouseDependedPage
{
    private const float ZoomInTime = 1, ZoomOutTime = 0.5f;
    private const int LikesInFlight = 7;

    private static readonly string[] HatSlots = ["hat", "hatBack"];

    [Stored] private HomeButton _homeButton = null!;
    [Stored] private SkinShopPanel _panel = null!;

    /// <summary>Whether Nola wears something that is only tried on.</summary>
    private bool _isChanged;
    /// <summary>
    /// The id of the look previewed last. It outlives a reset, so it says what Nola is trying on
    /// only while _isChanged is set.
    /// </summary>
    private string _currentSkin = "";
    /// <summary>
    /// Null until a tab or filter changes while the page is open, which tells OnCloseStart whether
    /// the camera has to be brought back.
    /// </summary>
    private CancellationTokenSource? _zoom;

    public SkinShopPanel Panel => _panel;
    public HomeButton HomeButton => _homeButton;

    private static NolaViewController Girl => HouseManager.Girl;
    private bool IsWardrobe => _panel.CurrentTab == SkinShopPanel.TabType.Outfit;

    protected override void OnCreate()
    {
        base.OnCreate();
        _homeButton.Click += static () => TransitionManager.OpenPage<MainPage>();
    }

    protected override void OnOpenStart(ViewParam? param)
    {
        Girl.NolaView.StopIdleActions();
        _isChanged = false;
        base.OnOpenStart(param);
        // The page does not listen to the panel yet, so the first tab leaves the camera alone.
        _panel.Init();
        HouseManager.Frame(HouseFraming.AboveSalon);
        if (!HouseManager.CurrentRoom.IsUnlocked())
            HouseView.Instance!.DoScrollToCurrent(withGirl: true).Forget();
        // These handlers are added before the panel's own, so a tap first changes the look and
        // then moves the selection in the row.
        ShopSkinElement.PreviewClick += Preview;
        ShopSkinElement.BuyClick += Buy;
        ShopSkinElement.SelectClick += Take;
        ShopSkinElement.FreeClick += Take;
        ShopSkinElement.AdClick += TakeForVideo;
        _panel.TabChanged += OnTabChanged;
        Girl.NolaView.SkinSetted += ShowHatInWardrobe;
        _panel.Subscribe();
        _homeButton.SubscribeNotifications(ItemNotificationManager.Home);
    }

    protected override Task DoShow(View? previousView) => Task.WhenAll(
        base.DoShow(previousView),
        MainTopBar.Instance?.DoShow(LayerHelper.Page, showSettings: false, showShop: true, showOffer: false, Currency.Likes, Currency.Gems, Currency.Bucks, Currency.Stars)
            ?? Task.CompletedTask);

    protected override void OnCloseStart()
    {
        Girl.NolaView.RestartIdleActions();
        // Both handlers go before the hat is shown and the look reset. Otherwise the skin set by
        // ResetLook could hide the hat again when the page closes from the salon.
        _panel.TabChanged -= OnTabChanged;
        Girl.NolaView.SkinSetted -= ShowHatInWardrobe;
        ShowHat(true);
        ResetLook();
        ShopSkinElement.PreviewClick -= Preview;
        ShopSkinElement.BuyClick -= Buy;
        ShopSkinElement.SelectClick -= Take;
        ShopSkinElement.FreeClick -= Take;
        ShopSkinElement.AdClick -= TakeForVideo;
        _panel.Unsubscribe();
        _homeButton.UnsubscribeNotifications();
        // In the wardrobe, too, the camera may still be zooming out.
        if (_zoom is not null)
            Zoom(isIn: false);
        // Only the reference is dropped. The token is not cancelled, so the zoom out that has just
        // begun can finish.
        _zoom = null;
        HouseManager.Frame(HouseFraming.Centred);
        base.OnCloseStart();
    }

    protected override void OnCloseComplete()
    {
        // Waits until the page has closed, so the cards stay visible on the way out. It also marks
        // the looks of the open tab as seen.
        _panel.Clear();
        base.OnCloseComplete();
    }

    /// <summary>
    /// Runs for a change of filter, too. The panel sets its tab before it raises the event, so
    /// IsWardrobe already means the tab being opened, and the effect in ResetLook follows that one.
    /// </summary>
    private void OnTabChanged()
    {
        ResetLook();
        ShowHatInWardrobe();
        Zoom(isIn: !IsWardrobe);
    }

    /// <summary>
    /// Shows the hat only in the wardrobe, because in the salon it would hide the hair that is tried on. Every new look puts the hat back on.
    /// </summary>
    private void ShowHatInWardrobe() => ShowHat(IsWardrobe);

    /// <summary>
    /// Tints the slots instead of removing the hat: clear makes them invisible, and white restores
    /// their own colours.
    /// </summary>
    private static void ShowHat(bool isOn) => SkinModificationBuilder.ApplyColorToSlots(Girl.NolaView.Skeleton, isOn ? Color.White : Color.Clear, HatSlots);

    private void Zoom(bool isIn)
    {
        // Stops the zoom still under way, so that two of them do not pull at the camera at once.
        _zoom?.Cancel();
        _zoom = new();
        var room = HouseView.Instance!.CurrentRoom;
        var x = room.GirlPositions[room.CurrentStickyPointIndex].X;
        (isIn ? CameraZoomManager.DoZoomInGirl(ZoomInTime, _zoom.Token, x) : CameraZoomManager.DoZoomOutGirl(ZoomOutTime, _zoom.Token)).Forget();
    }

    private void ResetLook()
    {
        // Without this check each change of filter would set the skin again and play an effect
        // with nothing to undo.
        if (!_isChanged)
            return;
        _isChanged = false;
        SkinModificationBuilder.ResetCurrent();
        Girl.SetSkin(SkinModificationBuilder.Current).Forget();
        if (IsWardrobe)
            Girl.PlayChangeClothVFX();
        else
            Girl.PlayChangeHeadVFX();
    }

    private static void PutOn(SkinShopData look, bool useSmiles)
    {
        // Starting from a reset keeps tried looks from piling up: hair tried on after a lip colour
        // replaces it. If no data is found for the look, Nola simply shows the reset state.
        SkinModificationBuilder.ResetCurrent();
        if (SkinManager.SkinData(look.Category, look.Skin) is { } item)
            SkinModificationBuilder.Current.Change(item);
        Girl.SetSkin(SkinModificationBuilder.Current, useSmiles: useSmiles, skinName: look.Skin).Forget();
    }

    /// <summary>
    /// After previewing a look and changing the filter, the id still matches but the flag is off,
    /// so buying that look puts it on again.
    /// </summary>
    private bool IsTrying(SkinShopData look) => _isChanged && look.Skin == _currentSkin;

    private void Preview(ShopSkinElement card)
    {
        PutOn(card.Data, useSmiles: false);
        // PutOn leaves _currentSkin alone, so this still compares with the preview before: tapping
        // the same card twice plays the sound once.
        if (card.Data.Skin != _currentSkin)
            Sounds.UI.home_hero_select_skin.PlaySound();
        (_isChanged, _currentSkin) = (true, card.Data.Skin);
        _panel.SetViewed(card);
    }

    private void Buy(ShopSkinElement card)
    {
        var look = card.Data;
        DataFolder.WriteTogether();
        // When the money does not suffice, nothing else changes, and a look being tried on stays
        // on.
        if (!PlayerDataManager.TrySpend(look, GamePlacement.SkinPage, CurrencyBarUpdateType.Apply))
        {
            PlayerDataManager.OpenNotEnoughPopup(look);
            return;
        }
        if (!IsTrying(look))
            PutOn(look, useSmiles: false);
        Sounds.UI.buy.PlaySound();
        Keep(card, useSmiles: false);
        // IsAd outranks the currency when the source is named.
        PurchaseAndUseSkin(look, look.IsAd ? SourceType.Ads : look.CurrencyCategory == CurrencyCategory.Hard ? SourceType.HardCurrency : SourceType.SoftCurrency);
    }

    /// <summary>
    /// Serves free looks and owned ones alike. A look that is being tried on already is not set
    /// again, and its sound is not repeated.
    /// </summary>
    private void Take(ShopSkinElement card)
    {
        if (!IsTrying(card.Data))
            PutOnAloud(card, useSmiles: card.Data.IsAd);
        Keep(card, useSmiles: card.Data.IsAd);
        PurchaseAndUseSkin(card.Data, SourceType.Free);
    }

    private void TakeForVideo(ShopSkinElement card)
    {
        // Unlike Take, this puts the look on even if it is being tried on, and it adds no likes.
        PutOnAloud(card, useSmiles: true);
        Keep(card, useSmiles: true);
        SkinDataManager.UseSkin(card.Data.Category, card.Data.Skin, SourceType.Ads);
    }

    private static void PutOnAloud(ShopSkinElement card, bool useSmiles)
    {
        Sounds.UI.home_hero_select_skin.PlaySound();
        PutOn(card.Data, useSmiles);
    }

    private void Keep(ShopSkinElement card, bool useSmiles)
    {
        // From here on the look is no longer a trial, so the next ResetLook leaves it on.
        _isChanged = false;
        card.SwitchToSelect();
        // The card's new button must look like that of a selected card, too.
        card.DoHighlight(true).Forget();
        _panel.SetViewed(card);
        _panel.SetCurrent(card);
        // In the wardrobe useSmiles makes no difference to the effect; it only chooses between the
        // two for the head.
        var vfx = Girl.NolaView.VfxView;
        if (IsWardrobe)
            vfx.PlayChangeBodyVFX();
        else if (useSmiles)
            vfx.PlayChangeHeadVFXWithSmiles();
        else
            vfx.PlayChangeHeadVFX();
        (IsWardrobe ? Girl.NolaView.SuitReaction(toIdle: true) : Girl.NolaView.LumoraReaction(toIdle: true)).Forget();
    }

    /// <summary>
    /// Keep has already marked the card as owned by now, so the likes are worked out from the
    /// stored item and not from the card. If the category has no such item, no likes are added, but
    /// the look is still used.
    /// </summary>
    private static void PurchaseAndUseSkin(SkinShopData look, SourceType source)
    {
        DataFolder.WriteTogether();
        // The likes come first, because a look that is owned pays none.
        if (look.Category.Storage()?.Items.FirstOrDefault(item => item.Skin == look.Skin) is { } item)
            PlayerDataManager.AddLikes(item);
        SkinDataManager.UseSkin(look.Category, look.Skin, source);
        MainTopBar.Get(Currency.Likes)?.ApplyWithEffects(Vector3.Zero, LayerHelper.Page, LikesInFlight).Forget();
    }
}
