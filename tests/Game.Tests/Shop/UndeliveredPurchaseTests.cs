/*
 * Plays purchases in a started game over a temporary data folder and checks that goods, spending
 * and letters count once, whatever moment the game ends at. The main test plays in the folder
 * "first"; at the moment its case names, KillIf copies the files to "killed", and Launch then
 * starts twice from that copy. Options reads _folder, so that field must change before the
 * restart. The other tests buy while nothing can be noted, or write a remote config into the
 * folder of the running game.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Scenes;
using Lumora.Shop;
using Newtonsoft.Json.Linq;

namespace Lumora.Tests;

/// <summary>Tests with the real start on a real folder. A copy of the folder is what a program killed at that moment leaves.</summary>
public class UndeliveredPurchaseTests : PlayedGameTest
{
    public enum End { WhileAsked, AfterBuy, AfterTheFrame, InALesson, AfterALesson, ByTheDebugSwitch, OnAFullDisk, WithRoomAgain }

    /// <summary>
    /// Launch adds to it and nothing clears it between the two launches, so an unchanged count
    /// after the second proves that the goods were not announced again.
    /// </summary>
    private readonly List<PurchaseDataManager.DeferredProduct> _found = [];
    private DirectoryInfo? _root;
    private string _folder = "first";

    protected override GameOptions Options => base.Options with { DataFolder = PathOf(_folder) };

    /// <summary>A folder with the name of a file, which can therefore not be written.</summary>
    private static DirectoryInfo FullDisk => new(Path.Combine(DataFolder.Path!, "together.unfinished"));
    private static BundleProduct Bundle => new("bundle", default, 1.5f, "Bundle", "", [new(Currency.Gems, 40)], [new(TokenType.Pie, 3, 2)], [new(Heroine.SkinCategory.Hair, "Bun")]);

    [TearDown]
    public void Clean()
    {
        // The game goes first, so that it no longer uses the folder when that is deleted. A null
        // _root makes PathOf create a new one for the next test.
        Run.Game.Dispose();
        _root!.Delete(recursive: true);
        (_root, _folder) = (null, "first");
        _found.Clear();
    }

    /// <summary>
    /// The first number counts purchases whose goods the player holds after a launch, the second
    /// those that wait in the letter. Their sum is what was bought: 0 before the store has
    /// answered, 2 in the lesson cases, where the bundle is bought twice, and otherwise 1.
    /// </summary>
    [TestCase(End.WhileAsked, 0, 0)]
    [TestCase(End.AfterBuy, 0, 1)]
    [TestCase(End.AfterTheFrame, 1, 0)]
    [TestCase(End.InALesson, 0, 2)]
    [TestCase(End.AfterALesson, 2, 0)]
    [TestCase(End.ByTheDebugSwitch, 0, 1)]
    [TestCase(End.OnAFullDisk, 0, 1)]
    [TestCase(End.WithRoomAgain, 1, 0)]
    public void WheneverTheGameEndsGoodsAndHistoryComeOnce(End end, int delivered, int byLetter)
    {
        var isFull = end is End.OnAFullDisk or End.WithRoomAgain;
        ExpectedErrors.Add(isFull ? "cannot be written, and all waits" : "none");
        Run.Play(async () =>
        {
            await Reach<MainPage>();
            PurchaseManager.PurchaseSucceeded += (_, _) => KillIf(End.AfterBuy);
            var obstacle = FullDisk;
            // The obstacle appears once the purchase has succeeded, so the letter must come from
            // what was written before that.
            if (isFull)
                PurchaseManager.PurchaseSucceeded += (_, _) => obstacle.Create();
            BaseDataManager.RestrictSave = end is End.InALesson or End.AfterALesson;
            DebugVariables.NextPurchase = end == End.ByTheDebugSwitch ? PurchaseTrouble.Undelivered : PurchaseTrouble.None;
            for (var i = 0; i < (BaseDataManager.RestrictSave ? 2 : 1); i++)
            {
                Bundle.Purchase(new(), [], GamePlacement.ShopPopup_Bundles, true).Forget();
                await Wait.NextFrame(Game.Running);
                KillIf(End.WhileAsked);
                await TrialStore.Buy(Player);
            }
            await Wait.NextFrame(Game.Running);
            KillIf(End.AfterTheFrame, End.InALesson, End.ByTheDebugSwitch, End.OnAFullDisk);
            if (isFull)
            {
                obstacle.Delete();
                // Nothing in the test asks for another save here; the game has six seconds to
                // write again by itself.
                await Wait.Seconds(6, Game.Running);
            }
            KillIf(End.WithRoomAgain);
            BaseDataManager.RestrictSave = false;
            await Wait.NextFrame(Game.Running);
            KillIf(End.AfterALesson);
        });
        _folder = "killed";

        // A letter that is not claimed comes again, but features and history hear of the purchase once.
        for (var launch = 0; launch < 2; launch++)
        {
            Launch();
            var letter = new DeferredProductsAction().WriteLetter();
            // AfterALesson, for example, expects 80 gems and 4 rewards here and nothing in the
            // letter. The second launch must show the same figures.
            Assert.That((PlayerDataManager.Gems, GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count), Is.EqualTo((40 * delivered, 2 * delivered)));
            Assert.That((letter.CurrencyRewards.Sum(r => r.Amount), letter.TokenRewards.Sum(r => r.TokenAmount)), Is.EqualTo((40 * byLetter, 2 * byLetter)));
            Assert.That(PurchaseDataManager.SpendingsAmount, Is.EqualTo(1.5f * (delivered + byLetter)));
            Assert.That(_found.Select(goods => goods.SkinSlots.Single().Id), Is.EqualTo(Enumerable.Repeat("Bun", byLetter)));
        }
        new DeferredProductsAction().WriteLetter().Claimed!();
        Assert.That(PurchaseDataManager.Instance.Data.DeferredProducts.Values, Is.All.Empty);

        void KillIf(params End[] moments)
        {
            if (!moments.Contains(end))
                return;
            // A look at the folder waits for files that another thread is putting in place.
            DataFolder.List();
            // File.Copy refuses to overwrite, so a case may reach its moment once; a second copy
            // would throw.
            foreach (var file in Directory.GetFiles(PathOf("first")))
                File.Copy(file, Path.Combine(PathOf("killed"), Path.GetFileName(file)));
        }
    }

    [Test]
    public void WhatAFullDiskCannotNoteIsNotBought() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        ExpectedErrors.Add("together.unfinished");
        // Here the obstacle stands before the purchase begins, so the purchase must fail although
        // the store is told to buy.
        FullDisk.Create();
        var purchase = PurchaseManager.Purchase(Bundle, new());
        await TrialStore.Buy(Player);
        Assert.That(((await purchase).Error, PurchaseDataManager.PurchasesCount), Is.EqualTo((PurchaseError.Failed, 0)));
    });

    [Test]
    public void ARemoteTextDuringPlayRenewsIndexTicketsAndPrices() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        var known = new TaskCompletionSource();
        // Subscribed before the file is written, so the event cannot be missed. SetResult throws
        // on a second call, so one renewal is expected.
        PurchaseManager.PricesKnown += known.SetResult;
        var file = new FileInfo(Path.Combine(PathOf(_folder), RemoteConfigFile.Name));
        file.Directory!.Create();
        File.WriteAllText(file.FullName, new JObject { ["game_settings"] = new JObject { ["PurchaseConfig"] = StoreScene.Catalogue } }.ToString());
        await known.Task;

        Assert.That(PurchaseManager.GetProduct<Product>("Bank")?.Price, Is.EqualTo("$2.99"));
        // This product is known without a remote text, as the next test shows, so its absence
        // proves that the index was replaced and not just extended.
        Assert.That(PurchaseManager.GetProduct<Product>("gems_cup"), Is.Null);
        Assert.That(PurchaseConfig.Products, Has.Member(PurchaseConfig.BattlePassTokenProduct));
    });

    [Test]
    public void ARemoteTextWithAnUnknownClassIsLoggedAndChangesNothing() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        ExpectedErrors.Add("PurchaseConfig cannot be read");
        var file = new FileInfo(Path.Combine(PathOf(_folder), RemoteConfigFile.Name));
        file.Directory!.Create();
        File.WriteAllText(file.FullName, new JObject { ["game_settings"] = new JObject { ["PurchaseConfig"] = """{ "_products": [{ "$type": "Pony" }] }""" } }.ToString());
        await Wait.Until(() => Run.Errors.Any(), Game.Running);
        await Wait.Seconds(1, Game.Running);
        Assert.That(PurchaseManager.GetProduct<Product>("gems_cup"), Is.Not.Null);
    });

    /// <summary>
    /// Asking for a path creates the folder, and the first call creates the root.
    /// </summary>
    private string PathOf(string folder) => (_root ??= Directory.CreateTempSubdirectory("data")).CreateSubdirectory(folder).FullName;

    private void Launch()
    {
        Restart();
        // Goods found during the start would be missed if the handler were added after the play.
        PurchaseManager.UndeliveredFound += _found.Add;
        Run.Play(static () => Wait.Until(static () => StartupManager.IsInitedOnce, Game.Running));
    }
}
