using Lumora.Merge;
using Lumora.Online;
using Lumora.Scenes;

namespace Lumora.Tests;

public class PickBoxTests : PopupTest
{
    private static GameContainer Main => GameService.MainGameContainer;
    private static string[] OnBoard => [.. Main.MergeDataManager.GetTokens().Where(static token => token.Modifier is not LockedTokenModifier).Select(static token => $"{token.Type}:{token.Level}")];

    [Test]
    public void TheSameThreeAreOfferedUntilOneIsTakenAndThatIsTakenOnce()
    {
        string[] offer = [];
        Run.Play(async () =>
        {
            var popup = await OpenBox("PickATokenSilverBox1");
            offer = Offer(popup);
            Assert.That(offer, Has.Length.EqualTo(3).And.Unique.And.All.EndsWith(":4"));
            Assert.That(popup.CollectButton.Object.Active, Is.False);
            await Tap(popup.Items[0].GetBelow<BaseButton>()!);
            await Wait.Until(static () => BaseMessageBox.Top is TokenInfoMessageBox { ViewState: ViewState.Opened }, Game.Running);
            Player.Press(Key.Escape);
            await Rest();
            await Tap(popup.Items[0]);
            Player.Press(Key.Escape);
            await Gone();
        });
        Restart();
        Run.Play(async () =>
        {
            var popup = await OpenBox(null);
            Assert.That(Offer(popup), Is.EqualTo(offer));
            await Tap(popup.Items[0]);
            await Tap(popup.Items[2]);
            await Rest();
            Assert.That(Player.Find("All"), Is.Null, "there is no video");
            await Tap(popup.CollectButton);
            await Tap(popup.CollectButton);
            // The page closes while the box is still shrinking.
            TransitionManager.OpenPage<MainPage>();
            await Rest(2);
        });
        Restart();
        Run.Play(GoToBoard);
        Assert.That(OnBoard, Is.EqualTo(offer[2..]));
        Assert.That(Main.GameController!.At(0, 0).TokenData.Level, Is.EqualTo(4));
    }

    [Test]
    public void AVideoGivesAllThreeAndWhatFindsNoCellIsQueued() => Run.Play(async () =>
    {
        var popup = await OpenBox("PickAParentBox1", isFull: true, withVideos: true);
        var offer = Offer(popup);
        Assert.That(offer, Is.EquivalentTo(["CoffeeMachine:4", "Purse:4", "ShoppingBag:4"]));
        await Tap(popup.Items[1]);
        await Rest();
        PellkitBridge.AdsAvailable = false;
        await Player.Tap("All");
        await Rest(3);
        Assert.That(BasePopup.Top, Is.SameAs(popup), "a failed video takes nothing");

        PellkitBridge.AdsAvailable = true;
        await Player.Tap("All");
        await TrialAds.Watch(Player);
        await Gone();
        await Rest();
        Assert.That(OnBoard, Is.EqualTo(offer[..1]));
        Assert.That(Main.TaskRewardsDataManager.Rewards.Select(static token => $"{token.TokenType}:{token.TokenLevel}"), Is.SupersetOf(offer[1..]));
    });

    private static string[] Offer(PickTokenBoxCollectPopup popup) => [.. popup.Items.Select(static item => $"{item.TokenData.Type}:{item.TokenData.Level}")];

    /// <param name="box">The box on the first cell, or null to leave the board as it was saved.</param>
    private async Task<PickTokenBoxCollectPopup> OpenBox(string? box, bool isFull = false, bool withVideos = false)
    {
        await Start(withVideos);
        var rest = string.Concat(Enumerable.Repeat(isFull ? " (p1)" : " .", 6));
        if (box is not null)
            TrialBoard.Save([box + rest, .. Enumerable.Repeat("(p1)" + rest, 8)]);
        await GoToBoard();
        await Player.TapCell(0, 0);
        await Player.TapCell(0, 0);
        return await Facing<PickTokenBoxCollectPopup>();
    }
}
