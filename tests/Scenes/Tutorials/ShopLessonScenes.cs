using Lumora.Data;
using Lumora.Meta;
using Lumora.Shop;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The lesson about the shop's boosters, when their category has just opened.</summary>
public sealed class ShopLessonScene() : HomeLessonScene(TutorialId.ShopBoosters)
{
    protected override void Prepare() => TrialShop.Unlock();

    public override async Task Play(Player player)
    {
        await base.Play(player);
        Expect(BasePopup.Top is ShopPopup && ShopDataManager.GetPurchasedAmount(ShopCategoryType.Boosters, 0) == 1, "today's booster taken, and the shop open");
    }
}

/// <summary>The lesson about the Lantern Club, in its first season.</summary>
public sealed class ClubLessonScene() : HomeLessonScene(TutorialId.BattlePass)
{
    protected override void Prepare() => TrialClub.Start();

    public override async Task Play(Player player)
    {
        var gems = PlayerDataManager.Gems;
        await base.Play(player);
        Expect(BattlePassDataManager.IsCollected(0, isPremium: false) && PlayerDataManager.Gems > gems, "the first reward taken");
        // The player has followed the hand to the gold ticket.
        await Wait.Until(static () => BaseMessageBox.Top is BattlePassPurchaseMessageBox { ViewState: ViewState.Opened }, Game.Running);
    }
}
