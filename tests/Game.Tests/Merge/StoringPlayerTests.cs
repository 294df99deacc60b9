/*
 * Plays the merge board with a scripted player, first without the storage and then with it
 * unlocked, to show that stored tokens let her go on delivering when the cells are full.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Playthrough;
using Lumora.Scenes;

namespace Lumora.Tests;

public sealed class StoringPlayerTests : PlayedGameTest
{
    [Test]
    public void OnceUnlockedTheStorageHelpsHerOnACrowdedBoard() => Run.Play(async () =>
    {
        await GoToBoard();
        Assert.That(Player.Find("Storage/Button"), Is.Null);
        await GoHome();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Storage, forced: true);
        // Nine rows of seven make 63 cells: one M4 and 62 p8, so storing is what makes room.
        TrialBoard.Save(["M4 p8 p8 p8 p8 p8 p8", .. Enumerable.Repeat("p8 p8 p8 p8 p8 p8 p8", 8)]);
        var stored = GameService.MainGameContainer.MergeDataManager.StorageData.Tokens;
        stored.Add(new() { Token = TokensConfig.GetConfig(TokenType.CoffeeToGo, 3)!.CreateData() });

        var she = new SensiblePlayer();
        await she.PlayUntil(() => she.Diary.CountOf(Deeds.Deliver) > 0 && she.Diary.CountOf(Deeds.Store) > 3);
        Assert.That((she.Diary.CountOf(Deeds.TakeOut), she.Diary.CountOf(Deeds.Miss)), Is.EqualTo((1, 0)));
    }, limit: 120);
}
