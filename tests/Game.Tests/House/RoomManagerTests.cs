/*
 * Checks how rooms follow one another and how progress, prices and rewards come out of the task
 * settings. Some tests use the shipped settings; others replace them through UseTasks with one
 * small pack in the Hall, whose tasks are named by their position. Tasks are completed through
 * HouseDataManager and the results are then read from RoomManager, the room's extension methods or
 * the pack itself.
 */
using Lumora.House;

namespace Lumora.Tests;

public class RoomManagerTests : GameTest
{
    /// <summary>
    /// In these strings a double brace inserts a value and a single one belongs to the JSON. The
    /// "$type" selects the class of the price.
    /// </summary>
    private static string Single(int price) => $$"""{ "_price": { "$type": "SingleTaskPrice", "_price": {{price}} } }""";
    /// <summary>
    /// Takes the prices as a comma-separated list, for a task that can be done in several ways at
    /// different cost.
    /// </summary>
    private static string Choice(string prices) => $$"""{ "_roomTaskType": "Renovation", "_price": { "$type": "MultipleTaskPrice", "_price": [{{prices}}] } }""";

    /// <summary>Replaces all tasks by one pack in the Hall, with the tasks "0", "1" and so on.</summary>
    private static void UseTasks(IEnumerable<string> tasks, string rewards = "") => HouseStorage.Instance.FromJson($$"""
        { "_tasksPackDataset": { "_dictionary": [{ "Key": "Hall", "Value": { "_rewards": [{{rewards}}], "_packs": [{ "_tasks": { "_dictionary": [
            {{string.Join(", ", tasks.Select((task, i) => $$"""{ "Key": "{{i}}", "Value": {{task}} }"""))}}
        ] } }] } }] } }
        """);

    [Test]
    public void ANewPlayerGetsTheFirstRoomOnce()
    {
        List<string> heard = [];
        RoomManager.Unlocked += room => heard.Add($"unlocked {room}");
        RoomManager.RoomStarted += room => heard.Add($"started {room}");
        RoomManager.Init();
        // Starting and reloading again must not announce the first room a second time.
        RoomManager.Reload();
        Assert.That(heard, Is.EqualTo(["unlocked Hall", "started Hall"]));
        Restart();
        Assert.That(RoomManager.CurrentRoom, Is.EqualTo(Room.Hall));
    }

    [Test]
    public void RoomsThatHaveLostTheirFilesAreOpenAgainUpToTheCurrentOne()
    {
        // Only the current room is stored, without unlocking any. Init must then open it and the
        // rooms before it in the settings.
        RoomManager.SetCurrent(Room.Kitchen);
        Restart();
        RoomManager.Init();
        Assert.That(RoomManager.GetUnlockedRooms(), Is.EquivalentTo([Room.Hall, Room.LivingRoom, Room.Kitchen]));
    }

    [Test]
    public void RoomsOpenInTheOrderOfTheSettingsAndAreListedByNumber()
    {
        List<Room> next = [RoomManager.GetNextRoom()];
        foreach (var room in (Room[])[Room.Hall, Room.Kitchen, Room.Rooftop])
        {
            RoomManager.Unlock(room);
            RoomManager.CompleteRoom(room);
            next.Add(RoomManager.GetNextRoom());
        }
        // Nothing follows while no room is open. Completing the Kitchen leads on to the Bathroom
        // although the LivingRoom was skipped, and after the Rooftop there is no further room.
        Assert.That(next, Is.EqualTo([Room.Placeholder, Room.LivingRoom, Room.Bathroom, Room.Placeholder]));
        // Listed by the number of the enum value, which differs from the order in which the rooms
        // open.
        Assert.That(RoomManager.GetUnlockedRooms(), Is.EqualTo([Room.Kitchen, Room.Hall, Room.Rooftop]));
        // At either end of the order a room is its own neighbour, while the Attic, which is not in
        // the settings, gives Placeholder.
        Assert.That((Room.Hall.GetPreviousRoom(), Room.Rooftop.GetNextRoom(), Room.Attic.GetNextRoom()), Is.EqualTo((Room.Hall, Room.Rooftop, Room.Placeholder)));
    }

    /// <summary>
    /// Ten tasks and a reward at 0.5. Four done would be 0.4 and is drawn back to 0.39, six would
    /// be 0.6 and is pushed on to 0.635, while 0.5 and 0.8 stay. A saved 0.45 wins over the lower
    /// 0.39.
    /// </summary>
    [TestCase(4, 0, 0.39f)]
    [TestCase(5, 0, 0.5f)]
    [TestCase(6, 0, 0.635f)]
    [TestCase(8, 0, 0.8f)]
    [TestCase(4, 0.45f, 0.45f)]
    public void TheProgressKeepsClearOfAReward(int done, float saved, float progress)
    {
        UseTasks(Enumerable.Repeat(Single(1), 10), """{ "$type": "RoomReward", "_progress": 0.5 }""");
        HouseDataManager.SetRoomProgress(Room.Hall, saved);
        for (var i = 0; i < done; i++)
            HouseDataManager.CompleteTask(Room.Hall, $"{i}", 0);
        Assert.That(Room.Hall.CurrentProgress(), Is.EqualTo(progress).Within(1e-6));
        // A room without tasks has a progress of 0 and null, not an empty array, for its rewards.
        Assert.That((Room.Kitchen.CurrentProgress(), Room.Kitchen.Rewards()), Is.EqualTo((0f, default(BaseReward[]))));
    }

    [Test]
    public void ARoomIsBrokenWhileSomethingIsToClearAndTheCurrentOneIsNotCompleted()
    {
        RoomManager.Init();
        foreach (var id in (string[])["Task-5-1", "Task-5-2"])
            HouseDataManager.CompleteTask(Room.Hall, id, 0);
        Assert.That(Room.Hall.IsBroken());
        HouseDataManager.CompleteTask(Room.Hall, "Task-6-1", 0);
        // The Kitchen counts as broken for as long as the Hall, the current room, is unfinished.
        // Completing the Hall changes that below without a single Kitchen task.
        Assert.That((Room.Hall.IsBroken(), Room.Kitchen.IsBroken()), Is.EqualTo((false, true)));
        RoomManager.CompleteRoom(Room.Hall);
        Assert.That(Room.Kitchen.IsBroken(), Is.False);
    }

    [Test]
    public void APacksPricesFollowItsCheapestOpenTask()
    {
        UseTasks([Single(30), Choice("10, 25, 60"), Single(10)]);
        var pack = HouseStorage.GetRoomTasksPackData(Room.Hall)![0];
        List<(int, int, int)> prices = [];
        // Prices are noted before each completion, so the second "0" serves to note the state in
        // which no task is left.
        foreach (var id in (string[])["1", "2", "0", "0"])
        {
            prices.Add((pack.MinPrice, pack.NotificationPrice, pack.TotalPrice));
            HouseDataManager.CompleteTask(Room.Hall, id, 0);
        }
        // The total of 100 is 30 + 60 + 10, taking the choice at its dearest, and does not shrink.
        // At first tasks "1" and "2" tie at 10; the notification price is the dearest one of the
        // first of them, 60. With nothing open both prices are int.MaxValue.
        Assert.That(prices, Is.EqualTo([(10, 60, 100), (10, 10, 100), (30, 30, 100), (int.MaxValue, int.MaxValue, 100)]));
    }

    /// <summary>
    /// The unknown kind sits once in a task's price and once in a reward.
    /// </summary>
    [TestCase("""{ "_price": { "$type": "GameResource" } }""", "")]
    [TestCase("{}", """{ "$type": "Jackpot" }""")]
    public void ARemoteTextWithAnUnknownKindChangesNothing(string task, string reward)
    {
        Assert.Catch(() => UseTasks([task], reward));
        // The shipped task still has its price, so a text that fails to load leaves the earlier
        // settings whole.
        Assert.That(HouseStorage.GetRoomTaskData(Room.Hall, "Task-5-1")!.Price.MinPrice, Is.EqualTo(10));
    }

    [Test]
    public void EveryShippedRoomPaysEachRewardOnTheWayAndItsBoxWithTheLastTask()
    {
        foreach (var room in RoomManager.RoomDictionary.Keys)
        {
            var (data, rewards) = (HouseStorage.GetRoomTasksPackData(room)!, room.Rewards()!);
            Assert.That(rewards.Select(r => r.ID), Is.Unique);
            Assert.That(rewards.Select(r => r.Progress), Is.Ordered);
            Assert.That(rewards[^1], Is.InstanceOf<RoomReward>());
            foreach (var task in data.Tasks)
            {
                // Checked before each completion, so the final reward cannot be reached until the
                // last task is done.
                Assert.That(room.CurrentProgress(), Is.LessThan(rewards[^1].Progress), task.Id);
                HouseDataManager.CompleteTask(room, task.Id, 0);
            }
            Assert.That(room.CurrentProgress(), Is.GreaterThanOrEqualTo(rewards[^1].Progress), $"{room}");
        }
    }
}
