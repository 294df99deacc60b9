using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Tests;

public sealed class RewardPopupTests : PopupTest
{
    [Test]
    public void OnlyTheClaimEndsALevelUpAndItPaysNothingMore() => Run.Play(async () =>
    {
        await Start();
        var changes = 0;
        LevelManager.LevelChanged += () => changes++;
        PlayerDataManager.Likes = 160;
        var shown = LevelManager.ShowLevelUp();
        var popup = await Facing<LevelUpPopup>();
        Assert.That(Words(popup), Is.SupersetOf(["3", "+50", "+5"]));

        Player.Press(Key.Escape);
        await Player.Tap(new Vector2(5, 300));
        await Rest();
        Assert.That((shown.IsCompleted, changes), Is.EqualTo((false, 0)));

        await Tap(popup.ClaimButton);
        await Tap(popup.ClaimButton);
        await Rest();
        Assert.That((shown.IsCompleted, changes, PlayerDataManager.Gems, MainTopBar.GemsBar.Value), Is.EqualTo((true, 1, 10, 10)));
    });

    [TestCase(0, 0, 0)]
    [TestCase(2, 3, 1)]
    [TestCase(7, 6, 3)]
    public void EveryRewardWithAPictureAndAPlaceIsSeen(int tokens, int seen, int warnings) => Run.Play(async () =>
    {
        await Start();
        var log = HearWarnings();
        var reward = tokens == 0 ? null : new LevelReward
        {
            CurrencyReward = [new() { Type = Currency.Cups }, new() { Type = Currency.Gems, Amount = 5 }],
            Tokens = [.. Enumerable.Range(1, tokens).Select(static level => new LevelTokenReward { Type = TokenType.Pie, Level = level, Amount = 1 })],
        };
        for (var opening = 0; opening < 2; opening++)
        {
            log.Clear();
            var popup = await Open<LevelUpPopup>(new LevelUpPopup.LevelUpPopupParam { Level = 2, Reward = reward });
            var icons = popup.AllBelow<TokenSpriteElement>().Where(static icon => icon.IsIconShown && icon.Transform.WorldScale.X > 0.5f).ToList();
            Assert.That(icons.Select(static icon => icon.Transform.Position.X).Distinct().Count(), Is.EqualTo(seen));
            Assert.That(log.Count(static line => line.StartsWith("[LevelUp", StringComparison.Ordinal)), Is.EqualTo(warnings));
            await Tap(popup.ClaimButton);
            await Gone();
            Assert.That(popup.AllBelow<LevelUpRewardView>(), Is.Empty);
        }
    });

    [TestCase(0, "")]
    [TestCase(3, "-3.5 0.3, 0 1.3, 3.5 0.3")]
    [TestCase(5, "-5.25 3.8, -1.75 4.8, 1.75 4.8, 5.25 3.8, 0 0.3")]
    public void TheBoxOpensAtOneTapAfterItsFlightAndGoesAtTheNext(int drops, string places) => Run.Play(async () =>
    {
        await Start();
        var drop = TokensConfig.FindCustomRoomBox("HallBox")!.Drop[0];
        var popup = await Open<LootBoxPopup>(new LootBoxPopup.LootBoxPopupParam { Drop = [.. Enumerable.Repeat(drop, drops)], RewardBoxStartPosition = new(5, 9, 0) });
        var box = popup.GetBelow<SkeletonAnimation>()!;
        Task TapLow() => Player.Tap(new Vector2(Screen.Width / 2f, Screen.Height * 0.3f));

        await TapLow();
        await Rest(3.8);
        Assert.That((box.State.GetCurrent(0)!.Clip.Name, box.State.GetCurrent(0)!.IsComplete), Is.EqualTo(("RoomBoxGetAction", false)), "it jumps again");

        await TapLow();
        await TapLow();
        await Player.See("Tap to claim");
        Assert.That(string.Join(", ", popup.AllBelow<RewardBoxRewardView>().Select(static view => FormattableString.Invariant($"{view.Transform.Position.X:0.##} {view.Transform.Position.Y:0.##}"))), Is.EqualTo(places));

        await TapLow();
        await Gone();
        Assert.That(popup.AllBelow<RewardBoxRewardView>(), Is.Empty);
    });
}
