/*
 * Pictures two letters made up here, a short one with a few rewards and a long one with many, to
 * show the popup at both sizes. The player claims a letter, and the move has worked once the popup
 * is no longer in front.
 */
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Playthrough;

public sealed class MailScreen : KnownScreen<MailPopup>
{
    public override async Task Show(Tour tour)
    {
        await tour.OpenPopup<MailPopup>(param: Letter(1, [new(TokenType.LootBox, 2, 1)], [new(Currency.Gems, 220)]));
        await Popup.CloseAllAsync();
        await tour.OpenPopup<MailPopup>("long", param: Letter(12, [new(TokenType.LootBox, 3, 2), new(TokenType.EnergyBox, 1, 3)], [new(Currency.Gems, 480), new(Currency.Bucks, 123456), new(Currency.Energy, 200)]));
        await Popup.CloseAllAsync();
    }

    protected override Task Play(SensiblePlayer she, MailPopup view) => she.Do(Deeds.Letter, view.Name, 1, () => she.Tap(view.ClaimButton), () => SensiblePlayer.Facing != view);

    /// <summary>
    /// The same message is joined to itself with spaces: 1 leaves it as it is, and 12 makes a text
    /// long enough to strain the layout.
    /// </summary>
    private static MailPopup.Data Letter(int repeats, MailPopup.TokenReward[] tokens, MailPopup.CurrencyReward[] currencies) => new()
    {
        RibbonText = Texts.Popup.Mail.DeferredPurchaseRibbon,
        HeaderText = Texts.Popup.Mail.DeferredPurchaseHeader,
        MessageText = string.Join(' ', Enumerable.Repeat(Texts.Popup.Mail.DeferredPurchaseMessage, repeats)),
        TokenRewards = tokens,
        CurrencyRewards = currencies,
    };
}
