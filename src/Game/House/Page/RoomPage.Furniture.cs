/*
 * Lets the player choose one of three options for a decoration task and makes the choice the
 * room's. OnFurnitureSelect leads to ShowCards, which stores the task in _previewRoomObject, fills
 * the panel and shows it. The panel's events then act on that stored task: a preview only changes
 * what the room displays, while buying, discounts, videos and owned options settle their cost
 * first and meet in Take. Take completes the task, records the result and waits for the
 * animations. Since the page can leave the screen during an await, ShowCards checks _isOnScreen
 * again after each one.
 */
using System.Globalization;
using Lumora.Data;
using Lumora.Heroine;
using Lumora.Meta;
using Lumora.Online;

namespace Lumora.House;

// This half holds the three cards, and the ways in which an option becomes the room's.
public sealed partial class RoomPage
{
    /// <summary>The largest size of the picture on a card, in units.</summary>
    private static readonly Vector2 IconSize = new(4.35f, 4.05f);

    private static OptionElementData CreateData(BaseDecorationTask task, int option, bool isAd)
    {
        var (icon, picture) = (Recycler.Get<SpriteSkinIcon>()!, task.RoomObject.GetSkinIcon(option));
        // Measures how far the picture exceeds IconSize on each axis, and the larger ratio counts.
        // A picture of 8.7 by 4.05 units gives 2 and 1, so 2 is used; a missing picture gives 1.
        var excess = picture == null ? Vector2.One : picture.Size / picture.PixelsPerUnit / IconSize;
        icon.SetSprite(picture, Math.Max(excess.X, excess.Y) * (CurrentRoom.RoomView?.IconScaleModifier ?? 1));
        var isLast = option == 2;
        // Outside the default flow only the third option keeps its price: 100, 200 and 300 become
        // 0, 0 and 300.
        var price = ConstantsConfig.IsDefaultFlow || isLast ? task.Price.Price[option] : 0;
        return new()
        {
            Skin = option.ToString(CultureInfo.InvariantCulture),
            Icon = icon,
            IsPurchased = HouseDataManager.IsFurniturePurchased(task.Room, task.Id, option),
            IsCurrent = task.Result == option,
            Currency = task.Price.Currencies[option],
            Price = price,
            // The discount may have been placed in another flow. Here its tag would sell what is free.
            Discount = price > 0 ? DiscountManager.GetDiscount(task.Data, checkExpired: false, option) : null,
            DiscountAnchor = isLast ? Anchor.UpperLeft : Anchor.UpperRight,
            AdsPlacement = RewardAdsPlacement.select_furniture_click,
            IsAd = isAd,
        };
    }

    private static void ShowNotEnoughPopup(int price, Currency currency)
    {
        FurnitureChangeRejected.Raise();
        Shortage.Explain(price, currency);
    }

    /// <summary>
    /// Only shows likes that Take has already added to the player's data, so a missing bar loses
    /// nothing. The count passed to the effect is 1, 3 or 5 for tiers 0, 1 and 2.
    /// </summary>
    private static async Task ApplyFollowers(Vector3 position, int tier)
    {
        if (MainTopBar.Get(Currency.Likes) is not { } bar)
            return;
        await bar.DoShow();
        await bar.ApplyWithEffects(position, LayerHelper.Page, 2 * tier + 1, 0.8f, 0.5f);
    }

    private void ListenToCards()
    {
        _panel.Preview += OnPreviewClick;
        _panel.Buy += WithTask(OnBuyClick);
        _panel.BuyWithDiscount += WithTask(PanelOnBuyWithDiscount);
        _panel.Ad += WithTask(OnAdClick);
        _panel.Free += WithTask((task, card, option) => Take(task, card, option, SourceType.Free));
        _panel.Select += WithTask((task, card, option) => Take(task, card, option, source: null));
        _buttonAd.Click += () => EarnGems().Forget();

        // The task is read when the event arrives, not when the handler is attached, so one
        // subscription serves whichever task is open. Without an open task the event is dropped.
        Action<OptionElement, int> WithTask(Func<BaseDecorationTask, OptionElement, int, Task> road) => (card, option) =>
        {
            if (_previewRoomObject is { } task)
                road(task, card, option).Forget();
        };
    }

    private void OnFurnitureSelect(BaseDecorationTask task)
    {
        if (!_isOnScreen)
            return;
        HouseManager.EndEdit(withGirl: false).Forget();
        // Selecting the task whose cards are already open ends the editing but does not fill the
        // cards anew.
        if (task != _previewRoomObject)
            ShowCards(task).Forget();
    }

    private async Task ShowCards(BaseDecorationTask task)
    {
        Deselect();
        // Must be set before the panel is shown, because WithTask ignores the cards' events while
        // it is null.
        _previewRoomObject = task;
        CurrentRoom.RoomView?.LeanTowards(task.RoomObject);
        var isAd = task.Price.IsAd;
        // The third option becomes an ad only outside the default flow and while a video is
        // available. Otherwise it keeps its price, whatever isAd[2] says. The first two follow the
        // task's settings directly.
        var lastIsAd = isAd[2] && !ConstantsConfig.IsDefaultFlow && RewardAdsPlacement.select_furniture_click.IsAvailable();
        _panel.Fill(new(CreateData(task, 0, isAd[0]), CreateData(task, 1, isAd[1]), CreateData(task, 2, lastIsAd)));

        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        await HideTools();
        if (_isOnScreen)
            await Task.WhenAll(_closeButtonScale.DoShow(0), _panel.DoShow(), _animatorButtonAd.DoShow(0));
        if (!_isOnScreen)
            return;
        SetChoosing(true);
        FurnitureSelected.Raise();
    }

    private void OnPreviewClick(OptionElement card, int option)
    {
        Sounds.UI.home_hero_select_skin.PlaySound();
        _previewRoomObject?.SetPreviewSkin(option);
        _panel.Highlight(card);
    }

    private Task OnBuyClick(BaseDecorationTask task, OptionElement card, int option)
    {
        DataFolder.WriteTogether();
        // Cards with a price of 0 come through here as well, because their button also raises
        // BuyClick. The source is HardCurrency whatever the currency or amount.
        if (PlayerDataManager.TrySpend(card.Data, GamePlacement.RoomPage_BuyFurniture, CurrencyBarUpdateType.Apply))
            return Take(task, card, option, SourceType.HardCurrency);
        ShowNotEnoughPopup(card.Data.Price, card.Data.Currency);
        return Task.CompletedTask;
    }

    private async Task PanelOnBuyWithDiscount(BaseDecorationTask task, OptionElement card, int option)
    {
        // The price is worked out from the task, because card.Data.Price holds the amount before
        // the discount. The lookup uses the same arguments as CreateData, and a missing discount
        // counts as 0.
        var discount = DiscountManager.GetDiscount(task.Data, checkExpired: false, option) ?? 0;
        var price = new GameResource(DiscountManager.PriceWithDiscount(task.Price.Price[option], discount), task.Price.Currencies[option]);
        // Checked before the video, so that nobody watches one for an option they cannot pay for.
        // The money is taken only after the video has succeeded.
        if (!PlayerDataManager.IsEnough(price))
        {
            ShowNotEnoughPopup(price.Amount, price.Currency);
            return;
        }
        if (!await AdsManager.ShowRewardWithMessage(RewardAdsPlacement.decor_task_discount, card.Transform))
            return;
        DataFolder.WriteTogether();
        PlayerDataManager.Spend(price, GamePlacement.RoomPage_CleanupTask, CurrencyBarUpdateType.Apply);
        await Take(task, card, option, SourceType.HardCurrency, isDiscount: true);
    }

    private async Task OnAdClick(BaseDecorationTask task, OptionElement card, int option)
    {
        // In the default flow the card has already shown the video.
        if (ConstantsConfig.IsDefaultFlow || await AdsManager.ShowRewardWithMessage(RewardAdsPlacement.select_furniture_click, card.Transform))
            await Take(task, card, option, SourceType.Ads);
    }

    /// <param name="source">How the option was obtained. Null for one that the player owns.</param>
    private async Task Take(BaseDecorationTask task, OptionElement card, int option, SourceType? source, bool isDiscount = false)
    {
        // Input stays blocked until the method returns, which includes all the animations
        // collected in steps.
        using var input = new BlockerScope(LayerHelper.Popup, true);
        DataFolder.WriteTogether();
        Sounds.Home.room_furnish.PlaySound();
        // A card can be taken without a preview tap, for example when Fill selected it as the
        // current one, so the room may still show another skin.
        if (task.PreviewSkin != option)
            task.SetPreviewSkin(option);
        _panel.Highlight(card);
        task.Complete(option, isDiscount);

        List<Task> steps = [];
        if (source is { } bought)
        {
            // The likes come first, because an option that is owned pays none.
            if ((ConstantsConfig.IsDefaultFlow || isDiscount) && task.Price.Likes[option] > 0)
            {
                // Outside the default flow only a discounted purchase gets this far and pays
                // likes.
                PlayerDataManager.AddLikes(task.Room, task.Id, option, task.Price.Likes[option]);
                steps.Add(ApplyFollowers(task.Pin.Position, option));
            }
            HouseDataManager.PurchaseRoomFurniture(task.Room, task.Id, option, bought, isDiscount);
        }
        else
        {
            HouseDataManager.UseRoomFurniture(task.Room, task.Id, option);
        }
        // The pins come when the task's completion is over.
        if (ViewParam.SwitchToEditOnBuy)
            steps.Add(BackToEdit(withoutPins: IsScrollingOnTaskComplete || source == SourceType.HardCurrency, task.RoomPart));

        // The steps are already running side by side here. FurnitureChanged therefore marks the
        // change itself, and the second event marks the end of the animations.
        FurnitureChanged.Raise();
        await Task.WhenAll(steps);
        FurnitureChangeAnimationCompleted.Raise();
    }

    private async Task EarnGems()
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        if (!await AdsManager.ShowRewardWithMessage(RewardAdsPlacement.add_gems_in_shop, _buttonAd.Transform))
            return;
        // The amount in BucksByAdFromShop is paid out in Gems. The bar is not updated by this
        // call, because ApplyWithEffects below brings it up to date with the flying effect.
        PlayerDataManager.Receive(ConstantsConfig.BucksByAdFromShop, Currency.Gems, GamePlacement.RoomPage_Gems_In_Shop, CurrencyBarUpdateType.None);
        if (MainTopBar.Get(Currency.Gems) is { } bar)
            await bar.ApplyWithEffects(_buttonAd.Position, LayerHelper.Page, 7);
    }
}
