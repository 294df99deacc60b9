using System.Reflection;
using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Online;
using Newtonsoft.Json.Linq;
using static Lumora.Tests.TriggerEntries;

namespace Lumora.Tests;

/// <summary>Tests the remote configuration, with its file in a real data folder.</summary>
public class RemoteConfigTests : PlayedGameTest
{
    private DirectoryInfo? _folder;

    protected override GameOptions Options => base.Options with { DataFolder = (_folder ??= Directory.CreateTempSubdirectory("data")).FullName };

    [TearDown]
    public void Clean()
    {
        Run.Game.Dispose();
        _folder!.Delete(recursive: true);
        _folder = null;
    }

    [Test]
    public void GoodValuesApplyBeforeTheBoardIsBuiltAndABrokenOneIsLeftOut()
    {
        ExpectedErrors.Add("TokensConfig cannot be read");
        var shipped = Json.Write(TokensConfig.Instance);
        Write(("TokensConfig", "{ broken"), ("TipsConfig", ""), ("TikTokStorage", "{}"),
            ("ConstantsConfig", """{ "_initialGemsAmount": 7, "_energyConfig": { "_maxEnergy": 300 } }"""));
        Restart();
        Run.Play(Reach<MainPage>);

        Assert.That((PlayerDataManager.Gems, GameService.MainGameContainer.MergeDataManager.EnergyController.MaxEnergy), Is.EqualTo((7, 300)));
        Assert.That(Json.Write(TokensConfig.Instance), Is.EqualTo(shipped));
        Assert.That(TipsConfig.GetTipKey(), Is.Not.Null);
        Assert.That(Run.Errors.Count(), Is.EqualTo(1));
    }

    [TestCase("AdditionalGridEventConfig", """{ "_configs": { "_dictionary": [["a", { "_eventParams": { "_startTime": "soon" } }]] } }""")]
    [TestCase("SpawnThrowEventConfig", """{ "_configs": { "_dictionary": [["a", { "_startTime": "24:00:00" }]] } }""")]
    [TestCase("SpawnThrowEventConfig", """{ "_configs": { "_dictionary": [["a", null]] } }""")]
    [TestCase("MergeChallengeConfig", """{ "_globalParams": { "_startTime": "" } }""")]
    [TestCase("MergeCatchEventConfig", """{ "_configs": { "_dictionary": [["a", { "_generalParams": { "_startTime": "9 o'clock" } }]] } }""")]
    [TestCase("MergeCatchEventConfig", """{ "_configs": { "_dictionary": [["a", { "_generalParams": { "_startTime": "00:00" }, "_botsParamsConfigs": { "_hoursUpdateTime": 2147483647 } }]] } }""")]
    [TestCase("CurrencyFarmingEventConfig", """{ "_configs": { "_dictionary": [["a", { "_globalParams": {} }]] } }""")]
    [TestCase("PurchaseConfig", """{ "_flowPopupSlotsParams": { "_adTimer": "24:00:00" } }""")]
    [TestCase("GiftMarathonConfig", """{ "_durationHours": 1000000000 }""")]
    [TestCase("GiftMarathonConfig", """{ "_giftRewards": [null] }""")]
    [TestCase("CalendarConfig", """{ "_eventsDates": [null] }""")]
    [TestCase("BattlePassConfig", """{ "_duration": 2147483647 }""")]
    [TestCase("BattlePassConfig", """{ "_tasks": { "GrindTasks": [null] } }""")]
    [TestCase("BattlePassConfig", """{ "_tasks": { "DailyTasks": { "_tasks": [null] } } }""")]
    [TestCase("RateUsConfig", """{ "_triggersData": { "_dictionary": [{ "Key": "a", "Value": null }] } }""")]
    public void AValueThatNobodyCanUseLeavesTheShippedSettings(string name, string json)
    {
        var settings = (JsonConfigAsset)typeof(RemoteController).Assembly.GetTypes().Single(type => type.Name == name)
            .GetProperty("Instance", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)!.GetValue(null)!;
        var shipped = Json.Write(settings);
        Assert.That(() => settings.FromJson(json), Throws.TypeOf<ContentException>());
        Assert.That(Json.Write(settings), Is.EqualTo(shipped));
    }

    /// <summary>Uses a value that is valid JSON, so that the fault shows only when the event starts.</summary>
    [Test]
    public void AnEventThatCannotStartStaysClosedAndTheRestOpens()
    {
        ExpectedErrors.Add("SpawnThrowEventManager stays closed");
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.SpawnThrowEvent, forced: true);
        foreach (var hoops in SpawnThrowEventConfig.Configs.Values)
            hoops.With("_startTime", "never");
        Run.Play(GoToBoard);
        Assert.That((SpawnThrowEventManager.IsUnlocked, MergeCatchEventManager.IsUnlocked, Run.Errors.Count()), Is.EqualTo((false, false, 1)));
    }

    [Test]
    public void SavingTheFileDuringPlayReloadsTheManagers()
    {
        Run.Play(Reach<MainPage>);
        var languages = 0;
        TextLocalization.LanguageChanged += _ => languages++;
        Write(("GameConfig", """
            { "_tokenReplacementConfig": { "_replacementPairs": [{ "_from": { "_type": "Pie", "_level": 1 }, "_to": { "_type": "Pie", "_level": 2 } }] } }
            """));
        Run.Step(5, seconds: 1);
        Assert.That(GameConfig.TokenReplacementConfig.TryGetValue(TokenType.Pie, 1, out _));
        Assert.That(languages, Is.EqualTo(1));
    }

    [Test]
    public void EachSaveOverTheOpenBoardRebuildsTheTriggersAndRunsThePersistentEntries() => Run.Play(async () =>
    {
        const string starred = """{ "$type": "CurrentCurrencyTriggerData", "Operator": ">", "Amount": 0 }""";
        await GoToBoard();
        var board = GameService.MainGameContainer.GameController!;
        var label = Resources.Load<SceneObject>("UI/SkipPanel")!.Copy().GetBelow<LocalizableText>()!.Get<Text>()!;
        string[] entries = [Entry("Once", "", $"{Slot("extra")}, {Give(1)}"), Entry("Always", "", Give(2), mode: "Persistent")];

        (var words, label.Value) = (label.Value, "");
        await Save("Dropped", [.. entries, Entry("Dropped", starred, Give(3))]);
        Assert.That((label.Value, board.Orders.TaskList.TaskListElements.Count), Is.EqualTo((words, 2)));
        await Save("Kept", [.. entries, Entry("Kept", starred, Give(4))]);
        PlayerDataManager.Receive(1, Currency.Stars, GamePlacement.Setup, CurrencyBarUpdateType.None);

        Assert.That(board.TaskRewardsDataManager.Rewards.Select(static token => token.TokenLevel), Is.EquivalentTo([1, 2, 2, 4]));
        Assert.That(FeaturesUnlockDataManager.Instance.Data.UnlockedFeatures, Has.Member("Kept").And.No.Member("Dropped"));
        await Wait.Seconds(2, Game.Running);
        await Player.Tap("TaskRewardsBlock");
        Assert.That(board.Grid.AmountOfItems(TokenType.Pie, 4), Is.EqualTo(1));

        Task Save(string feature, string[] actions)
        {
            Write(("TaskSlotsTriggersConfig", $$"""{ "_triggerActions": { "_dictionary": [{{string.Join(',', actions)}}] } }"""),
                ("FeaturesUnlockConfig", $$"""{ "_triggersData": { "_dictionary": [["{{feature}}", { "TriggerDatas": [{{starred}}] }]] } }"""));
            return Wait.Seconds(3, Game.Running);
        }
    });

    [Test]
    public void BoardConditionsOfTheStartAreMetByPlaying()
    {
        var free = GameService.MainGameContainer.MergeDataManager.GetFreeCellsCount();
        string[] entries =
        [
            Entry("Lies", """{ "$type": "TokenTriggerData", "TokenType": "CoffeeMachine", "Operator": ">", "Level": 0 }""", Slot("a")),
            Entry("Free", $$"""{ "$type": "EmptyCellsTriggerData", "Operator": "<", "CellsCount": {{free}} }""", Give(1)),
            Entry("Built", """{ "$type": "TokenAppearTriggerData", "Type": "CoffeeMachine", "Level": 4 }""", Slot("b")),
        ];
        Write(("TaskSlotsTriggersConfig", $$"""{ "_triggerActions": { "_dictionary": [{{string.Join(',', entries)}}] } }"""));
        Restart();
        Run.Play(async () =>
        {
            await Reach<MainPage>();
            var (fired, board) = (TriggerActionsDataManager.Instance.Data.FiredIds, GameService.MainGameContainer.GameController!);
            Assert.That(fired, Is.Empty);
            await GoToBoard();
            Assert.That(fired, Is.EqualTo(["Lies"]));
            await Player.DragCell((3, 4), (4, 4));
            Assert.That(fired, Is.EqualTo(["Lies", "Free"]));
            await Player.DragCell((4, 4), (2, 4));
            await Player.DragCell((2, 4), (3, 5));
            await Wait.Seconds(2, Game.Running);
            Assert.That(fired, Is.EqualTo(["Lies", "Free", "Built"]));
            Assert.That((board.Orders.TaskList.TaskListElements.Count, board.Orders.RewardsBlock != null), Is.EqualTo((2, true)));
        });
    }

    [Test]
    public void APinOnScreenShowsThePriceThatItWillTake() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        PlayerDataManager.Set(100, Currency.Bucks, CurrencyBarUpdateType.ApplyInstantly);
        await Player.Tap("DecorButton");
        await Reach<RoomPage>();
        Write(("HouseStorage", """
            { "_tasksPackDataset": { "_dictionary": [["Hall", { "_packs": [{ "_tasks": { "_dictionary": [
              ["Task-5-1", { "_roomTaskType": "Cleanup", "_price": { "$type": "SingleTaskPrice", "_currency": "Bucks", "_price": 17 } }]
            ] } }] }]] } }
            """));
        await Player.See("17");
        await Player.Tap("Pin Task-5-1");
        Assert.That(PlayerDataManager.Bucks, Is.EqualTo(83));
    });

    [Test]
    public void TheHandbooksExampleShowsTheGoAwayCard()
    {
        Write();
        File.Copy(Path.Combine(AppContext.BaseDirectory, "go_away_card.remote_config.json"), Path.Combine(_folder!.FullName, RemoteConfigFile.Name), overwrite: true);
        Restart();
        Run.Play(async () =>
        {
            await GoToBoard();
            await Player.See(Texts.GoAwayTask.RenovateTheHouse);
        });
    }

    private void Write(params (string Name, string Json)[] values)
    {
        var file = new FileInfo(Path.Combine(_folder!.FullName, RemoteConfigFile.Name));
        file.Directory!.Create();
        File.WriteAllText(file.FullName, new JObject { ["game_settings"] = new JObject(values.Select(v => new JProperty(v.Name, v.Json))) }.ToString());
    }
}
