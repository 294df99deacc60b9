using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Playthrough;

// Chests, currencies, bubbles and the toaster. The player waits for every countdown, and buys only fireworks and cheap bubbles that are of use.
public sealed partial class BoardPlay
{
    private const int DearestBubble = 2;

    private Task? UseBoxes() => OpenBubble() ?? StartChest() ?? Unpack() ?? OpenPickBox() ?? CollectCurrency();

    private Task? OpenBubble()
    {
        var bubbles = board.Grid.Holders.Select(static holder => holder.Token).OfType<TokenBubble>().Where(static bubble => bubble is { IsOpened: false, Modifier: BubbleTokenModifier }).ToList();
        if (bubbles.Count > 0)
            she.Diary.Count(Deeds.BubbleSeen);
        // The gems for the next refill of energy are not touched.
        var spare = PlayerDataManager.Gems - ConstantsConfig.EnergyPurchasePrices[0];
        return bubbles.Find(bubble => bubble.Wrapper.DragEnabled && bubble.SkipPrice() <= spare && bubble.Modifier.PopTime > Clock.UtcNow.AddSeconds(20)
            && (bubble.TokenConfig is FireworkConfig || (bubble.SkipPrice() <= DearestBubble && (bubble.TokenConfig is PowerupBoxConfig || Spare(bubble.Wrapper) < 0)))) is { Wrapper: var wanted }
            ? PressInPanel(Deeds.OpenBubble, wanted, () => wanted is not { HasToken: true, Token: TokenBubble }) : null;
    }

    private Task? StartChest() => !board.MergeDataManager.LootBoxOpenInProgress && _usable.Find(static holder => holder.Token is TokenLootBox { CanOpen: true }) is { Token: TokenLootBox chest } closed
        ? PressInPanel(Deeds.OpenChest, closed, () => !chest.CanOpen) : null;

    private Task? Unpack() => _freeCells > 0 && _usable.Find(static holder => holder.Token is TokenLootBox { HasCharges: true } or TokenPowerup { HasCharges: true }) is { } box
        ? TakeFrom(box.TokenData.Type == TokenType.LootBox ? Deeds.Unpack : Deeds.UnpackBox, box) : null;

    private Task? OpenPickBox() => _usable.Find(static holder => holder.Token is TokenPickTokenBox) is { } box ? TapTwice(box) : null;

    private async Task TapTwice(TokenWrapper holder)
    {
        if (await Select(holder))
            await she.Follow(holder.DragElement);
    }

    // Pairs have been merged by now. Between two seasons the club takes no points.
    private Task? CollectCurrency() => _usable.Find(static holder => holder.Token is TokenConsumable coin && (coin.Config.Currency != Currency.BPPoint || BattlePassDataManager.InProgress)) is { TokenData: var data } coin
        ? PressInPanel(Deeds.Collect, coin, () => !board.MergeDataManager.GetTokens().Contains(data)) : null;

    /// <summary>Taps a toaster. With a free cell beside it, the toaster would have given by itself.</summary>
    private Task? TapToaster() => _freeCells > Crowded
        && _usable.Find(holder => holder.Token is TokenAutoParent { HasCharges: true } && _wanted.Exists(thing => Spare(thing) < 0 && Makes(holder, thing))) is { } toaster
        ? TakeFrom(Deeds.Toast, toaster) : null;

    private async Task TakeFrom(string deed, TokenWrapper holder)
    {
        if (!await Select(holder))
            return;
        var before = board.MergeDataManager.GetTokens();
        await she.Do(deed, Name(holder), 0.4, () => she.Tap(holder.DragElement), () => board.MergeDataManager.GetTokens().Except(before).Any());
    }

    private async Task PressInPanel(string deed, TokenWrapper holder, Func<bool> hasWorked)
    {
        if (await Select(holder))
            await she.Do(deed, Name(holder), 1, () => she.Tap(board.InfoPanel.Button), hasWorked);
    }
}
