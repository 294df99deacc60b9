using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using static Lumora.Meta.DailyRewardDataManager;

namespace Lumora.Tests;

public sealed class DailyRewardPopupTests : PopupTest
{
    private static DailyRewardsConfig Config => GameConfig.DailyRewardsConfig;
    private static int Energy => PlayerDataManager.GetQuantity(Currency.Energy);

    [TestCase("collect", 1)]
    [TestCase("back", 1)]
    [TestCase("no", 1)]
    [TestCase("video", 2)]
    [TestCase("video broken off", 2)]
    public void EveryWayOutPaysTheDayAndOnlyTheDayIsDoubled(string way, int boost) => Run.Play(async () =>
    {
        await Begin(withVideos: way != "collect");
        Config.DailyRewards[1] = new() { CurrencyRewards = [new() { Type = Currency.Energy, Amount = 9 }, new() { Type = Currency.Gems, Amount = 3 }], Tokens = [Token(TokenType.LootBox, 2), Token(TokenType.RewardBox)] };
        Config.MonthlyRewards[1] = Token(TokenType.Scissors);
        await GoToBoard();
        await GoHome();
        var (popup, energy) = (await Facing<DailyRewardPopup>(), Energy);
        await Rest(4);

        if (way == "back")
            Player.Press(Key.Escape);
        else
            await Tap(way == "collect" ? popup.CollectButton : way == "no" ? popup.GetOrNoButton.NoButton : popup.GetOrNoButton.ConfirmButton);
        if (boost == 2)
        {
            await Rest();
            await (way == "video" ? TrialAds.Watch(Player) : TrialAds.Leave(Player));
        }
        await Wait.Until(static () => IsWeekDayCollected(1), Game.Running);
        var paidWithTheMark = PlayerDataManager.Gems == 3 * boost && Queued(TokenType.RewardBox) == boost;
        popup.BackPressed();
        await Rest(1.2);
        Assert.That((paidWithTheMark, MainTopBar.EnergyBar.IsShowed, MainTopBar.LevelBar.IsShowed), Is.EqualTo((true, true, false)));
        await Gone();
        await Rest();

        Assert.That((Energy - energy, MainTopBar.GemsBar.Value, Queued(TokenType.LootBox), Queued(TokenType.Scissors)), Is.EqualTo((9 * boost, 3 * boost, 2 * boost, 1)));
        Assert.That((MainTopBar.EnergyBar.IsShowed, MainTopBar.LevelBar.IsShowed, MainTopBar.LevelBar.Object.Layer), Is.EqualTo((false, true, LayerHelper.Page)));
    });

    [Test]
    public void OfSeveralReachedMonthRewardsEachOpeningPaysTheLast() => Run.Play(async () =>
    {
        await Begin();
        DailyRewardDataManager.Instance.Data.CompletedMonthDays = 7;
        var popup = await Open<DailyRewardPopup>();
        await Tap(popup.AllBelow<MonthRewardStageView>().Last().GetBelow<TokenSpriteElement>()!);
        await Rest();
        Assert.That(TooltipManager.IsShown);
        TooltipManager.DoHide();
        await Take();
        Assert.That(CollectedMonthDays, Is.EqualTo([6]));
        AddDebugDays(1);
        await Open<DailyRewardPopup>();
        await Take();
        Assert.That(CollectedMonthDays, Is.EqualTo([6, 3]));
    });

    [Test]
    public void TheWeeksDaysFollowAnotherCountOfThoseThatHaveCome() => Run.Play(async () =>
    {
        await Begin();
        var week = (await Open<DailyRewardPopup>()).GetBelow<DailyRewardDaysContainer>()!;
        Assert.That(week.ReadyToCollectDayView!.Day, Is.EqualTo(1));
        week.UpdateData(4);
        Assert.That(week.ReadyToCollectDayView.Day, Is.EqualTo(4));
    });

    [TestCase(1, 0, 2)]
    [TestCase(29, 1, 0)]
    public void TheNextDayOpensByItselfWithItsOwnGoodsAndDay30EndsTheMonth(int monthDay, int monthGifts, int monthDayAfter) => Run.Play(async () =>
    {
        await Begin();
        var record = DailyRewardDataManager.Instance.Data;
        (record.CompletedMonthDays, record.CollectedMonthDays) = (monthDay, [.. Config.MonthlyRewards.Keys.Where(day => day <= monthDay)]);
        foreach (var day in (int[])[1, 2, 3])
            Config.DailyRewards[day] = new() { CurrencyRewards = [new() { Type = Currency.Gems, Amount = 1 << day }], Tokens = [] };
        Config.MonthlyRewards[30] = Token(TokenType.Scissors);
        await Open<DailyRewardPopup>();
        await Take();

        await ComeBackTomorrow();
        Assert.That((PlayerDataManager.Gems, Queued(TokenType.Scissors), CompletedMonthDays), Is.EqualTo((2 + 4, monthGifts, monthDayAfter)));
        await ComeBackTomorrow();
        Assert.That((PlayerDataManager.Gems, Queued(TokenType.Scissors), CompletedMonthDays), Is.EqualTo((2 + 4 + 8, monthGifts, monthDayAfter + 1)));
        Assert.That(CollectedMonthDays, Is.EqualTo(Config.MonthlyRewards.Keys.Where(static day => day <= CompletedMonthDays)));

        async Task ComeBackTomorrow()
        {
            await GoToBoard();
            Player.SetDate(Clock.UtcNow.AddDays(1));
            await Rest(2);
            await GoHome();
            await Facing<DailyRewardPopup>();
            await Take();
        }
    }, limit: 120);

    [Test]
    public void MidnightWaitsForThePopupAndAWeekWithoutAReadyDayPaysNothing() => Run.Play(async () =>
    {
        await Begin();
        await Open<DailyRewardPopup>();
        Player.SetDate(Clock.UtcNow.AddDays(1));
        await Rest(2);
        Assert.That(CompletedWeekDays, Is.EqualTo(1));
        await Take();
        Assert.That((CompletedWeekDays, IsShowAvailable), Is.EqualTo((2, true)));

        await Open<DailyRewardPopup>();
        await Popup.CloseAllAsync();
        DailyRewardDataManager.Instance.Data.CurrentWeek = 2;
        await Open<DailyRewardPopup>();
        await Take();
        Assert.That((PlayerDataManager.Bucks, CollectedWeekDays.Count), Is.EqualTo((0, 1)));
    });

    [Test]
    public void TheShippedCalendarIsWholeAndItsTokensExplainThemselves() => Run.Play(async () =>
    {
        await Begin();
        Assert.That((Config.DailyRewards.Count % WeekLength, Config.MonthlyRewards.Keys.Max()), Is.EqualTo((0, DailyRewardsConfig.MonthCycleLength)));
        Assert.That(Config.DailyRewards.Values.Select(static day => day.Tokens.Count + day.CurrencyRewards.Count), Has.All.InRange(1, 3));
        foreach (var token in Config.DailyRewards.Values.SelectMany(static day => day.Tokens).Concat(Config.MonthlyRewards.Values))
        {
            var config = TokensConfig.GetConfig(token.Type, token.Level);
            Assert.That(config, Is.Not.Null);
            token.ShowTooltip(default);
            await Rest(0.3);
            Assert.That(TooltipManager.IsShown, Is.EqualTo(config is not PickTokenBoxConfig), token.IconKey);
            TooltipManager.DoHide();
        }

        Config.DailyRewards[1].Tokens.Add(Token(TokenType.LootBox));
        var goods = (await Open<DailyRewardPopup>()).RewardView!.RewardViews;
        await Tap(goods[0]);
        await Rest(0.3);
        Assert.That(TooltipManager.IsShown, Is.False);
        await Tap(goods[1]);
        await Rest(0.3);
        Assert.That(TooltipManager.IsShown);
    });

    private static DailyTokenReward Token(TokenType type, int amount = 1) => new() { Type = type, Level = 1, Amount = amount };
    private static int Queued(TokenType type) => GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count(token => token.TokenType == type);

    private static async Task Begin(bool withVideos = false)
    {
        await Start(withVideos);
        TrialFeatures.Unlock(FeatureNames.DailyReward);
    }

    private async Task Take()
    {
        await Rest();
        await Tap(((DailyRewardPopup)BasePopup.Top!).CollectButton);
        await Gone();
    }
}
