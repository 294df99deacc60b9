using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Shop;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The lesson about the second coffee machine: with the first one it becomes a coffee bar, which makes what the next order wants.</summary>
public class SecondMachineScene() : BoardLessonScene(TutorialId.Merge_3)
{
    protected internal override void LayOut()
    {
        LayOut("M4 E1", "c1 . . c3 . . c2", ". . . . . . .", ". c2 . . M4 . .");
        TrialOrders.Generator.GetSlots().Clear();
        TrialOrders.Add("c4");
        TrialOrders.Add("p2", TrialOrders.Pays(1, Currency.Stars));
    }

    protected override bool IsAsTaught => Count("M5") == 1 && Count("p1") >= 2 && Board.Grid.AllCells.All(static cell => cell.IsDropEnabled) && Board.IsGeneratorEnabled;
}

/// <summary>The lesson about the second coffee machine for a player who comes back on the main page and never got that machine.</summary>
public sealed class MachineFromHomeScene : SecondMachineScene
{
    protected internal override void LayOut()
    {
        base.LayOut();
        Gifts.Rewards.Clear();
        HouseManager.Init();
    }

    protected internal override void Open() => TransitionManager.OpenPage<MainPage>();

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => TutorialController.IsRunning, Game.Running);
        await Follow(player, static () => BasePage.IsOpened<MergePage>() && !BasePage.OpenInProgress);
        await base.Play(player);
    }
}

/// <summary>The lesson about empty generators: one has a single charge left, and its refill costs nothing.</summary>
public sealed class DryGeneratorScene() : BoardLessonScene(TutorialId.Parent)
{
    protected internal override void LayOut()
    {
        LayOut("", "c1 . . c3 (p2) . [c2]", ". . . . . . .", ". c2 . . M4 . P4");
        foreach (var generator in GameService.CurrentGameContainer.MergeDataManager.GetTokens().Select(static token => token.Modifier).OfType<ParentTokenModifier>())
            generator.ChargesLeft = 1;
    }

    protected override async Task Begin(Player player)
    {
        await player.TapCell(4, 2);
        await player.TapCell(4, 2);
    }

    protected override bool IsAsTaught => Board.At(4, 2).Token is TokenParent { HasCharges: true } && Board.MergeDataManager.GetTokens().Count(static token => token.Modifier is ParentTokenModifier { ChargesLeft: 1 }) == 1;
}

/// <summary>The lesson about energy, when none is left for the next tap.</summary>
public sealed class NoEnergyScene() : BoardLessonScene(TutorialId.MergeEnergy)
{
    protected internal override void LayOut()
    {
        LayOut("", "c1 . . c3 (p2) . [c2]", ". . . . . . .", ". c2 . . M4 . P4");
        PlayerDataManager.Set(7, Currency.Gems, CurrencyBarUpdateType.ApplyInstantly);
    }

    protected override async Task Begin(Player player)
    {
        Board.MergeDataManager.EnergyController.Set(0);
        await player.TapCell(4, 2);
        await player.TapCell(4, 2);
    }

    protected override bool IsAsTaught => PlayerDataManager.Gems == 7 && Board.MergeDataManager is { EnergyAmount: > 0, EnergyFreeRecharges: 0 };
}

/// <summary>The lesson about the first jack-in-the-box.</summary>
public sealed class HelperBubbleScene() : FreeLessonScene(TutorialId.PowerupBubble)
{
    protected override void Prepare() => TrialBoard.Save("c1 c1 . c3 (p2) . [c2]", "M4 c2 . . . [p1] [c1]", ". p1 . . . c2 .", ". . c4 . {DailyMergePowerUpBox1} . .");
}

/// <summary>The real game on its main page, where a lesson begins.</summary>
public abstract class HomeLessonScene(TutorialId lesson, params TutorialId[] further) : TestScene
{
    private sealed class Beginning : ShortStart
    {
        public HomeLessonScene Place { get; set; } = null!;

        protected override void Begin()
        {
            HouseManager.Init();
            Place.Prepare();
            Place.Open();
        }
    }

    public override double Limit => 150;

    protected override void ShowCameras() { }

    protected override void Build()
    {
        TrialLessons.Unlearn([lesson, .. further]);
        new SceneObject(nameof(Beginning)).Add<Beginning>().Place = this;
    }

    protected virtual void Prepare() { }
    protected virtual void Open() => TransitionManager.OpenPage<MainPage>();
    protected virtual Task Begin(Player player) => Task.CompletedTask;

    public override async Task Play(Player player)
    {
        await Begin(player);
        foreach (var next in (TutorialId[])[lesson, .. further])
        {
            await Wait.Until(() => TutorialController.CurrentTutorialId == next, Game.Running);
            while (TutorialController.CurrentTutorialId == next)
            {
                if (TutorialHighLight.IsTutorialCameraEnabled && TrialLessons.FindGesture(player) is { } gesture)
                    await gesture();
                await Wait.Seconds(0.2, Game.Running);
            }
            Expect(TutorialController.IsStepCompleted(next), $"{next} in the save");
        }
        Expect(!OfferManager.DisabledPopupOffersOnMainPage, "offers as before");
    }

    protected static async Task EnterRoom()
    {
        await Wait.Until(static () => BasePage.IsOpened<MainPage>() && !BasePage.OpenInProgress && HouseManager.IsLoaded, Game.Running);
        TransitionManager.OpenPage<RoomPage>();
        await Wait.Until(static () => BasePage.IsOpened<RoomPage>() && !BasePage.OpenInProgress, Game.Running);
    }

    protected static void OpenFeature(string feature)
    {
        FeaturesUnlockConfig.Instance.FromJson($$"""{ "_triggersData": { "_dictionary": [["{{feature}}", { "TriggerDatas": [{ "$type": "InitialTriggerData" }] }]] } }""");
        FeaturesUnlockDataManager.Init();
    }
}

/// <summary>The lesson about a new contact: Brad has written.</summary>
public sealed class NewFriendScene() : HomeLessonScene(TutorialId.NewContact)
{
    protected override void Open()
    {
        BasePage.GetPage<MainPage>()!.ChatButton.PersonUnlocked(Person.Brad);
        base.Open();
    }
}

/// <summary>The lesson about Zudo's salon, when it has opened.</summary>
public sealed class SalonLessonScene() : HomeLessonScene(TutorialId.Skins)
{
    protected override void Prepare() => OpenFeature(FeatureNames.Look);

    public override async Task Play(Player player)
    {
        await base.Play(player);
        Expect(BasePage.GetPage<MainPage>()!.LookButton.IsUnlocked, "the way to the salon");
    }
}

/// <summary>The lesson about trends, for a player who has a ticket.</summary>
public class TrendLessonScene() : HomeLessonScene(TutorialId.TikTokGame)
{
    protected override void Prepare()
    {
        OpenFeature(FeatureNames.TikTok);
        TikTokManager.GainTicket(TikTokStorage.Tickets[0].ID);
    }

    public override async Task Play(Player player)
    {
        await base.Play(player);
        await Wait.Until(static () => !TikTokDataManager.HasTickets, Game.Running);
    }
}

/// <summary>The lesson about trends, when the ticket is won in a room.</summary>
public sealed class TrendFromRoomScene : TrendLessonScene
{
    protected override void Prepare() => OpenFeature(FeatureNames.TikTok);

    protected override async Task Begin(Player player)
    {
        await EnterRoom();
        TikTokManager.GainTicket(TikTokStorage.Tickets[0].ID);
    }
}

/// <summary>The lesson about a new piece: a finished room's box has a coin purse in it. The next room opens, and then Zudo leads to the
/// board.</summary>
public class NewPieceScene() : HomeLessonScene(TutorialId.NewPurseParentPiece)
{
    protected override async Task Begin(Player player)
    {
        await EnterRoom();
        RoomManager.CompleteRoom(Room.Hall);
        Pay(Room.Hall, "Hall-Box");
        BasePopup.Open<LootBoxPopup>(new LootBoxPopup.LootBoxPopupParam { Drop = [.. TokensConfig.FindCustomRoomBox("HallBox")!.Drop] });
        await Wait.Until(static () => BasePopup.Top is LootBoxPopup { ViewState: ViewState.Opened }, Game.Running);
        BasePopup.CloseAll(null);
        await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
        TransitionManager.OpenPage<MainPage>();
        await Wait.Until(static () => Room.LivingRoom.IsUnlocked(), Game.Running);
    }

    public override async Task Play(Player player)
    {
        await base.Play(player);
        await Wait.Until(static () => BasePage.IsOpened<MergePage>(), Game.Running);
    }

    protected static void Pay(Room room, string reward) => HouseDataManager.CollectReward(room, room.Rewards()!.First(other => other.ID == reward));
}

/// <summary>A form of the lesson that the game does not use: a mark on the room's bar pays the piece, and the way home begins there.</summary>
public sealed class PieceInRoomScene : NewPieceScene
{
    protected override void Build()
    {
        base.Build();
        GameConfig.Instance.FromJson("""
            {
              "_tutorialRunners": [
                { "$type": "NewParentPieceTutorialRunner", "_id": "NewPurseParentPiece", "_targetToken": { "TokenType": "Purse", "TokenLevel": 4 } }
              ]
            }
            """);
    }

    protected override async Task Begin(Player player)
    {
        await EnterRoom();
        Pay(Room.LivingRoom, "LivingRoom-Generator");
    }
}

/// <summary>A lesson that the game does not use: it is about the handbag, waits for its turn, and holds decoration back until it has come.</summary>
public sealed class SecondHandbagScene() : BoardLessonScene(TutorialId.SecondParent)
{
    protected override void Build()
    {
        base.Build();
        GameConfig.Instance.FromJson("""{ "_tutorialRunners": [{ "$type": "SecondParentTutorial" }] }""");
    }

    protected internal override void LayOut() => LayOut("", "c1 . . c3 (p2) . [c2]", ". . . . . . .", ". c2 . . . P4 .");
}
