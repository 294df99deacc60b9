/*
 * Checks what the house remembers about its rooms. The tests change state through the statically
 * imported HouseDataManager, and those about saving call Restart before they read it again, so
 * that the compared values come from the saves. Tests that need particular tasks or an old save
 * put them in place first, through HouseStorage or Storage.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Online;
using static Lumora.House.HouseDataManager;

namespace Lumora.Tests;

public class HouseDataTests : GameTest
{
    /// <summary>
    /// The single key that the first Kitchen task may add to Files, so renaming the rooms' save
    /// files breaks the comparison.
    /// </summary>
    private const string KitchenFile = "8c107cbcae622f60e3790724d746d623";

    [Test]
    public void ANewHouseHasOnlyItsHallOpenAndKnowsEveryRoom()
    {
        Assert.That(CurrentRoom, Is.EqualTo(Room.Placeholder));
        Assert.That(CloudDataManager.Instances.Keys.Count(key => key.StartsWith("RoomData_")), Is.EqualTo(16));
        Assert.That(Enum.GetValues<Room>().Where(IsRoomUnlocked), Is.EqualTo([Room.Hall]));
        // A task not yet done gives -1, because 0 is a valid result, as the Kitchen task below
        // shows.
        Assert.That((GetRoomTaskResult(Room.Attic, "none"), GetOwnedFurnitureCount(Room.Attic, "none"), CompletedRooms), Is.EqualTo((-1, 0, 0)));
    }

    [TestCase(Room.Placeholder)]
    [TestCase(Room.LivingRoom)]
    public void TheCurrentRoomSurvivesARestart(Room room)
    {
        SetCurrentRoom(room);
        Restart();
        Assert.That(CurrentRoom, Is.EqualTo(room));
    }

    [Test]
    public void AChangeWritesItsRoomAloneBeforeItIsAnnounced()
    {
        var before = Files.Keys.ToArray();
        string[] written = [];
        // Files are compared inside the handler, so the room must already be written when the
        // event is raised.
        TaskCompleted += (_, _, _) => written = [.. Files.Keys.Except(before)];
        CompleteTask(Room.Kitchen, "Kitchen-1", 0);
        Assert.That(written, Is.EqualTo([KitchenFile]));

        CompleteTask(Room.Hall, "Task-5-3", 2);
        Restart();
        Assert.That((GetRoomTaskResult(Room.Kitchen, "Kitchen-1"), GetRoomTaskResult(Room.Hall, "Task-5-3"), GetCompletedPinsCount()), Is.EqualTo((0, 2, 2)));
    }

    [Test]
    public void BuyingFurniturePutsItInUseAndPaysItsLikesOnce()
    {
        HouseStorage.Instance.FromJson("""
            { "_tasksPackDataset": { "_dictionary": [["Kitchen", { "_packs": [{ "_tasks": { "_dictionary": [["stove", "Renovation"], ["sink", "Renovation"]] } }] }]] } }
            """);
        // The second round repeats likes and purchase alike, yet 30 likes and one piece must
        // remain.
        for (var i = 0; i < 2; i++)
        {
            PlayerDataManager.AddLikes(Room.Kitchen, "stove", 2, 30);
            PurchaseRoomFurniture(Room.Kitchen, "stove", 2, SourceType.SoftCurrency);
        }
        Assert.That((Stove().SelectedSkin, PlayerDataManager.Likes, GetPurchasedFurnitureCount(Room.Kitchen, 2)), Is.EqualTo((2, 30, 1)));

        // Skin 0 was never bought: using it changes the selection and leaves the purchased list at
        // [2].
        UseRoomFurniture(Room.Kitchen, "stove", 0);
        Restart();
        Assert.That(Stove().SelectedSkin, Is.Zero);
        Assert.That(Stove().PurchasedSkins, Is.EqualTo([2]));

        static FurnitureData Stove() => GetRoomDataManager(Room.Kitchen).GetFurnitureData("stove");
    }

    [Test]
    public void RoomsOfAnOldSaveMoveIntoTheirOwnFiles()
    {
        // Stores rooms inside HouseData under the hashed manager name, from where Migrate has to
        // move them and leave RoomDatas empty.
        Storage.SaveData(new HouseData { RoomDatas = { [Room.LivingRoom] = new() { IsCompleted = true } } }, EncryptionUtilities.GetMD5Hash("HouseDataManager"));
        Migrate();
        Restart();
        Assert.That((IsRoomCompleted(Room.LivingRoom), HouseDataManager.Instance.Data.RoomDatas.Count), Is.EqualTo((true, 0)));
    }

    [Test]
    public void ARoomsCollectedRewardsAndProgressAreKept()
    {
        // The same id is asked of the Kitchen below, because collected rewards are kept by room.
        CollectReward(Room.Hall, new RoomReward().With("_id", "half"));
        SetRoomProgress(Room.Hall, 0.5f);
        Restart();
        Assert.That((IsRewardCollected(Room.Hall, "half"), IsRewardCollected(Room.Kitchen, "half"), RoomProgress(Room.Hall)), Is.EqualTo((true, false, 0.5f)));
        ClearRewards(Room.Hall);
        Restart();
        Assert.That(IsRewardCollected(Room.Hall, "half"), Is.False);
    }
}
