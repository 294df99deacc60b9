/*
 * Checks what a board writes to its file, what it reads back after a restart or from the cloud
 * form, and how its searches treat covered, locked and stored tokens. Tests put tokens down with
 * Lay and Store, look at the raw bytes in Files, and call Restart so that the next use of Board
 * loads from them. BaseDataManager.RestrictSave holds writes back until it is cleared, which lets
 * a test separate a change from its saving. Main is the usual container, while EventBoard gives a
 * second one with its own files.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Online;
using Newtonsoft.Json;
using ProtoBuf;
using static Lumora.Merge.TokenType;

namespace Lumora.Tests;

public class BoardSaveTests : BoardDataTest
{
    /// <summary>
    /// Keys in Files: MainFile is where the main board is saved, and OldFile is read for it when
    /// MainFile is absent.
    /// </summary>
    private const string MainFile = "bc6c6249ebe5fc990681b90f7c741514", OldFile = "c87a92b9bf34d6ae817c10dcce47634d";

    /// <summary>
    /// Reflection finds the states, so a new subclass of BaseTokenModifier is covered without a
    /// change here. It needs a constructor without parameters and must not be abstract, or
    /// CreateInstance throws.
    /// </summary>
    private static IEnumerable<BaseTokenModifier> EveryState => typeof(TokenData).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(BaseTokenModifier))).Select(static type => (BaseTokenModifier)Activator.CreateInstance(type)!);

    [Test]
    public void ANewPlayerHasTheFirstBoardAndNoFileBeforeItsFirstSave()
    {
        BaseDataManager.RestrictSave = true;
        var reporting = new List<GameContainer>();
        // One report is expected, and by then the current container must already be Main.
        EnergyController.EnergyRecovered += _ => reporting.Add(GameService.CurrentGameContainer);

        Assert.That(Main.Id, Is.EqualTo("Main"));
        Assert.That(reporting, Is.EqualTo([Main]).And.EqualTo(GameService.GetAllContainers()));
        // BoardText writes a dot for an empty cell, square brackets for a boxed token and round
        // ones for a webbed token.
        Assert.That(BoardText.Of(Main).Split('\n')[4].Split(' ', StringSplitOptions.RemoveEmptyEntries),
            Is.EqualTo(["[Accessories:2]", ".", "(CoffeeMachine:2)", "CoffeeMachine:1", "CoffeeMachine:1", ".", "[CoffeeToGo:4]"]), BoardText.Of(Main));
        // The front of Modifiers is the outermost state, so the box comes before the web under it.
        // The comparer matches each state with its type.
        Assert.That(Board.GetTokens()[0].Modifiers, Is.EqualTo([typeof(BoxedTokenModifier), typeof(LockedTokenModifier)]).Using<BaseTokenModifier, Type>(static (m, t) => m.GetType() == t));
        Assert.That(Board.MergeLocks.Array, Has.Length.EqualTo(126).And.All.False);
        // In memory each token type has an entry, seen or not. The file leaves the unseen ones
        // out, as a later test checks by its length.
        Assert.That(Board.Data.TokenUnlockData, Has.Count.EqualTo(Enum.GetValues<TokenType>().Length));
        Assert.That(Files, Does.Not.ContainKey(MainFile));

        // Clearing the switch is itself enough to write what was held back; no further save is
        // called.
        BaseDataManager.RestrictSave = false;
        Assert.That(Files, Does.ContainKey(MainFile));
    }

    /// <summary>
    /// The small field decides the size even when the second field is on, but the areas follow the
    /// second switch alone: with both on, the board is 6 by 7 and still has 6 lockers.
    /// </summary>
    [TestCase(false, false, 7, 9, 0)]
    [TestCase(true, false, 7, 18, 6)]
    [TestCase(false, true, 6, 7, 0)]
    [TestCase(true, true, 6, 7, 6)]
    public void TheSwitchesSetTheSize(bool second, bool small, int width, int height, int lockers)
    {
        ConstantsConfig.Instance.FromJson(JsonConvert.SerializeObject(new { _enableSecondField = second, _isSmallFieldEnabled = small }));
        Assert.That((MergeGrid.CurrentGridWidth, MergeGrid.CurrentGridHeight), Is.EqualTo((width, height)));
        Assert.That(Board.GetTokens().Max(static token => token.J), Is.EqualTo(height - 1));
        Assert.That(TokensConfig.Lockers, Has.Length.EqualTo(lockers));
    }

    [Test]
    public void ARemoteLayoutForTheSmallFieldSkipsWhatItCannotPlace()
    {
        ConstantsConfig.Instance.FromJson("""{ "_isSmallFieldEnabled": true }""");
        // The outer list holds columns and "_items" the cells downwards. Column 0 skips an empty
        // entry, a null and a pie of level 9, which has no record; the last pie would be at (5,
        // 7), below the 7 rows, and is dropped too.
        TokensConfig.Instance.FromJson("""
            { "_initialLevel": { "_tokens": [
              { "_items": [["Pie", 1], ["Empty"], null, ["Pie", 9], ["Purse", 2, "Frozen"]] },
              { "_items": [["Pie", 2, "Frozen"]] }, {}, {}, {},
              { "_items": [{}, {}, {}, {}, {}, {}, ["Pie", 3, "Box"], ["Pie", 4]] }
            ] } }
            """);
        Assert.That(Board.GetTokens().Select(static t => $"{t.I},{t.J} {BoardText.Of(t)}"), Is.EqualTo(["0,0 Pie:1", "0,4 (Purse:2)", "1,0 (Pie:2)", "5,6 [Pie:3]"]));
        // Three webs are listed because the boxed pie has one under its box as well.
        Assert.That(Board.GetTokens().SelectMany(static t => t.Modifiers).OfType<LockedTokenModifier>().Select(static web => web.IsRemovable), Is.EqualTo([false, true, true]));
        Assert.That(Logged(LogLevel.Warning), Does.Contain("Token config not found for Pie 9"));
    }

    [Test]
    public void EverythingIsBackAfterARestartAndFromTheCloudForm()
    {
        var busy = Token(CoffeeMachine, 4);
        ((ParentTokenModifier)busy.Modifier!).SetCustomDropQueue([new(Pie, 1)]);
        busy.AppliedBoosters.Add(new() { Type = Battery, Level = 2, ChargesLeft = 7 });
        // PushModifier puts a state in front, so the generator's own state ends up third, as the
        // pattern after the restart expects.
        busy.PushModifier(new CrazyCanTokenModifier { SpentCharges = 2, RansomTokens = [new() { TokenType = Pie, Level = 3 }] });
        busy.PushModifier(new RecyclerTokenModifier { Token = Token(Pie, 2, new BoxedTokenModifier()) });
        Lay([busy, .. EveryState.Select(static state => Token(Pie, 1, state))]);
        Store(Token(Purse, 5));
        Board.OnCellPurchased();
        Board.OnTokenViewed(Pie, 3);
        Board.TokenUnlocked(Birds, 2);
        Board.SetTokenLock(3, 2, true);
        Board.AddQueueItem(Pie, 1, "x");
        Board.Data.SavedGridSize = (7, 18);
        Board.EnergyController.SpendEnergy();
        Board.UnlockGrid(Room.Kitchen);
        // Comparing the whole cloud text covers each field that it writes, without naming the
        // fields one by one.
        var before = CloudJson.Write(Board.Data);

        Restart();

        Assert.That(CloudJson.Write(Board.Data), Is.EqualTo(before));
        Assert.That(CloudJson.Write(CloudJson.Read(typeof(MergeData), before)), Is.EqualTo(before));
        Assert.That(Board.GetTokens().Skip(1).Select(static t => t.Modifier!.GetType()), Is.EqualTo(EveryState.Select(static s => s.GetType())));
        Assert.That(Board.GetTokens()[0] is { DisplayName: "Coffee machine", Modifiers: [_, _, ParentTokenModifier { ChargesLeft: 40 } g] } && g.RechargeTime == DateTime.MaxValue);
        // The locks are stored row by row: cell (3, 2) on a board 7 wide is index 2 * 7 + 3 = 17.
        Assert.That(Board.IsTokenViewed(Pie, 3) && Board.IsTokenUnlocked(Birds, 2) && Board.IsGridUnlocked(Room.Kitchen) && Board.MergeLocks.Array![17]);
    }

    [Test]
    public void AFileHoldsNothingOfChainsThatWereNeverSeen()
    {
        Lay();
        Assert.That(Files[MainFile], Has.Length.LessThan(400));
    }

    [Test]
    public void OnlyTheMainBoardTakesOverTheOldFile()
    {
        Lay(Token(Birds, 7));
        // The board's own bytes are moved to the old key, as if they had been saved there. An
        // event board must ignore them and show its own first layout.
        Files[OldFile] = Files[MainFile];
        Files.Remove(MainFile);
        Restart();

        Assert.That(Board.GetTokens().Select(BoardText.Of), Is.EqualTo(["Birds:7"]));
        Assert.That(EventBoard().MergeDataManager.GetTokens().Select(BoardText.Of), Is.EqualTo(["Pie:1"]));
        // The second argument asks for a reset, and that must not fetch the old file again.
        Assert.That(GameService.TryCreateGameContainer("Main", true)!.MergeDataManager.FindAny(Birds, 7), Is.Null);
    }

    [Test]
    public void ABrokenFileIsKeptAndTheBoardStartsNew()
    {
        // The broken bytes must still be found under some key after the new board has been saved,
        // so that a failed read loses nothing.
        var broken = Files[MainFile] = [0x0A, 0xFF, 0xFF];
        Board.SaveState();
        Assert.That(Board.FindAll(CoffeeMachine, 1), Has.Count.EqualTo(2));
        Assert.That(Logged(LogLevel.Warning), Has.One.Contains(MainFile));
        Assert.That(Files.Values, Has.One.EqualTo(broken));
    }

    [Test]
    public void AnUnknownStateIsDroppedAndItsTokenStays()
    {
        // The file holds a pie of level 2, with a state of the unknown number 599 in front of a web.
        byte[] file = [0x08, 45, 0x10, 2, 0x2A, 3, 0xBA, 0x25, 0, 0x2A, 3, 0xD2, 0x1F, 0];
        Assert.That(BoardText.Of(Serializer.Deserialize<TokenData>(file.AsMemory())), Is.EqualTo("(Pie:2)"));
        Assert.That(Logged(LogLevel.Warning).Count(static line => line.Contains("unknown")), Is.EqualTo(1));
    }

    [Test]
    public void AnEventBoardHasAllOfItsOwnButWhatWasSeen()
    {
        var heard = 0;
        GameService.NewCurrentContainerSet += () => heard++;
        var picnic = EventBoard();
        var board = picnic.MergeDataManager;
        board.OnTokenViewed(Pie, 4);
        board.TokenUnlocked(Pie, 4);
        // An unknown name leaves the current container as it is and raises no event.
        GameService.SetCurrentGameContainer("Nowhere");

        Assert.That((GameService.CurrentGameContainer, heard), Is.EqualTo((Main, 0)));
        Assert.That(EventBoard(), Is.SameAs(picnic));
        Assert.That((BoardText.Of(board.EnergyController), board.StorageCellsCount, board.StorageCellsMaxCount), Is.EqualTo(("20/20", 2, 3)));
        Assert.That((board.NewDataKey, Files.ContainsKey(FileOf("PicnicMergeDataManager"))), Is.EqualTo(("PicnicMergeData", true)));
        // Seen and unlocked levels are shared: what the event board notes is kept in the main
        // board's data and answered from there, while its own lists stay empty.
        Assert.That(Board.IsTokenViewed(Pie, 4) && Board.IsTokenUnlocked(Pie, 4) && board.IsTokenViewed(Pie, 4));
        Assert.That(board.Data.TokenUnlockData.SelectMany(static chain => chain.ViewedLevels), Is.Empty);

        GameService.SetCurrentGameContainer("Picnic");
        Assert.That((GameService.CurrentGameContainer, heard), Is.EqualTo((picnic, 1)));
        Assert.That(GameService.TryCreateGameContainer("", true), Is.Null);
    }

    [Test]
    public void AResetLeavesNothingAndTheOldContainerWritesNoMore([Values] bool afterRestart)
    {
        var old = EventBoard();
        old.MergeDataManager.AddToken(Token(Birds, 7));
        old.MergeDataManager.EnergyController.SpendEnergy();
        old.MergeRewardManager.AddReward(new(Pie, 2));
        old.TaskGenerationSystem.DataManager.CreateSlot(new() { SlotId = "Slot", PersonsPoolId = "Zudo", Cooldown = 1 });
        old.TaskGenerationSystem.DataManager.CompleteTask(old.TaskGenerationSystem.DataManager.GetTasks()[0]);
        // With writes held back, the old container still has unsaved changes when the reset
        // happens. They must not reach the files once the switch is cleared.
        BaseDataManager.RestrictSave = true;
        old.MergeDataManager.SaveState();
        if (afterRestart)
            Restart();

        var fresh = EventBoard(reset: true);
        BaseDataManager.RestrictSave = false;
        // Time and a change of focus give the old container occasions to write. Its energy must
        // stay at 20 - 1 = 19, which shows that it no longer recovers.
        Pass(70);
        Run.Game.Application.SetFocus(false);
        Run.Game.Application.SetFocus(true);
        Assert.That(fresh, Is.Not.SameAs(old));
        Assert.That(old.MergeDataManager.EnergyAmount, Is.EqualTo(19));

        Restart();
        var board = EventBoard();
        Assert.That(board.MergeDataManager.GetTokens().Select(BoardText.Of), Is.EqualTo(["Pie:1"]));
        Assert.That(board.MergeRewardManager.HasRewards, Is.False);
        Assert.That(board.TaskGenerationSystem.DataManager.GetSlots(), Is.Empty);
    }

    [Test]
    public void SearchesPassOverWhatIsCoveredOrInALockedArea()
    {
        TokenData[] pies = [Token(Pie, 1, new BoxedTokenModifier()), Token(Pie, 1, new LockedTokenModifier()), Token(Pie, 1), Token(Pie, 1)];
        Lay(pies);
        (pies[3].I, pies[3].J) = (3, 11);

        Assert.That(Board.FindAll(Pie, 1), Is.EqualTo(pies[1..3]));
        // With includeLocked the boxed pie counts too, and being first it uses up the limit of
        // one.
        Assert.That(Board.FindAll(Pie, 1, maxAmount: 1, includeLocked: true), Is.EqualTo(pies[..1]));
        Assert.That(Board.GetAvailableCellsCount(), Is.EqualTo(126 - 3));
        Board.UnlockGrid(Room.LivingRoom);
        Assert.That(Board.FindAll(Pie, 1), Is.EqualTo(pies[1..]));
        Assert.That(TokensConfig.IsGridLocked(4, 11, Board));

        // Of the pies that can be found, the last one goes. The removal below finds no token and
        // still writes the file anew, hence the comparison by reference.
        Board.RemoveToken(Pie, 1);
        var written = Files[MainFile];
        Board.RemoveToken(Birds, 1);
        Assert.That(Board.GetTokens(), Is.EqualTo(pies[..3]));
        Assert.That(Files[MainFile], Is.Not.SameAs(written));
    }

    [Test]
    public void AFreeCellIsEmptyAndNotLocked()
    {
        // 124 of the 126 cells are filled, which leaves (5, 17) and (6, 17). GetFree passes over a
        // locked cell, whereas HasFree does not look at locks and stays true, so a caller must be
        // ready for null from GetFree.
        Lay([.. Enumerable.Range(0, 124).Select(static _ => Token(Pie, 1))]);
        Board.SetTokenLock(5, 17, true);
        Assert.That(Board.GetFree(), Has.Property("Modifier").Null.And.Matches<TokenData>(static cell => cell is { I: 6, J: 17 }));
        Board.SetTokenLock(6, 17, true);
        Assert.That((Board.HasFree, Board.GetFree()), Is.EqualTo((true, (TokenData?)null)));
    }

    [Test]
    public void AGeneratorIsSeenWithAllItsPieces()
    {
        Board.OnTokenViewed(Pie, 3);
        Board.OnTokenViewed(Purse, 2);
        // A coffee machine generates at level 4, so unlocking it marks levels 1 to 4 as seen. A
        // purse of level 3 is still a piece, and unlocking it adds nothing to the seen levels 1
        // and 2; it does not count as a generator either.
        Board.TokenUnlocked(CoffeeMachine, 4);
        Board.TokenUnlocked(Purse, 3);
        Board.TokenUnlocked(Pie, 5);

        Assert.That(Board.ViewedTokens[Pie], Is.EquivalentTo([3]));
        Assert.That(Board.ViewedTokens[Purse], Is.EquivalentTo([1, 2]));
        Assert.That(Enumerable.Range(1, 5).Where(static level => Board.IsTokenViewed(CoffeeMachine, level)), Is.EqualTo([1, 2, 3, 4]));
        Assert.That(Board.UniqueParentsCount(), Is.EqualTo(1));
        Assert.That((TokenHelper.IsParentUnlocked(CoffeeToGo, 1), TokenHelper.IsParentUnlocked(Pie, 1)), Is.EqualTo((true, false)));
    }

    [Test]
    public void TakingFromStorageClosesTheGap()
    {
        foreach (var level in (int[])[1, 2, 3])
            Store(Token(Pie, level));
        Board.RemoveFromStorageAt(0);
        // The tokens behind the removed one move up: indexes 1 and 2 become 0 and 1.
        Assert.That(Board.StorageData.Tokens.Select(static cell => (cell.IndexInStorage, cell.Token.Level)), Is.EqualTo([(0, 2), (1, 3)]));
        // Asking by type finds any pie, but asking by token means that very object, so a new pie
        // of the same level is not found.
        Assert.That((Board.IsInStorage(Pie), Board.IsInStorage(Token(Pie, 2))), Is.EqualTo((true, false)));
    }
}
