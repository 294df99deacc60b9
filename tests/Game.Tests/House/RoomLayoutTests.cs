/*
 * Loads the configured rooms directly, without the house around them, and checks their tasks, pins
 * and pictures against the settings. Load creates a room's full view and initialises it; Looks
 * reduces a view to the names of its pictures, so that states before, during and after the tasks
 * can be compared. Running through the shipped rooms makes these tests a check of the content as
 * much as of the code: a changed room or setting can break them.
 */
using Lumora.House;
using Lumora.Merge;
using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>Tests of the tasks that the shipped rooms make, without a page.</summary>
public class RoomLayoutTests : GameTest
{
    private TrialContent _content = null!;

    protected override GameOptions Options => (_content ??= new()).Options();

    [TearDown]
    public void ForgetTheDownloads()
    {
        Run.Dispose();
        _content.Dispose();
        _content = null!;
    }

    [SetUp]
    public void SetUpCameras() => Resources.Load<SceneObject>("UI/Cameras")!.Copy();

    /// <summary>
    /// The view is placed at the origin because the pin tests compare world positions with fixed
    /// ranges. Init must follow before tasks and pins are used.
    /// </summary>
    private static async Task<RoomView> Load(Room room)
    {
        var view = (await room.Config()!.RoomReference!.InstantiateAsync(Vector3.Zero, Quaternion.Identity))!;
        view.Init(isLowRes: false);
        return view;
    }

    /// <summary>
    /// Sorting makes two copies of a room comparable whatever order their pictures are found in.
    /// Names alone count, so a moved or recoloured picture is not noticed.
    /// </summary>
    private static string[] Looks(Component view) => [.. view.AllBelow<SpriteRenderer>(false).Select(static picture => picture.Name).Order(StringComparer.Ordinal)];

    [Test]
    public void EveryConfiguredTaskHasOnePinAndAllCanBeDoneAndLookTheSameWhenLoadedAgain() => Run.Play(async () =>
    {
        HashSet<Type> kinds = [];
        foreach (var room in RoomManager.RoomConfigs.Select(static config => config.Room))
        {
            var (view, data) = (await Load(room), HouseStorage.GetRoomTasksPackData(room)!);
            var before = Looks(view);
            foreach (var (pack, configured) in view.TaskPacks.Zip(data.Packs))
            {
                // Settings and view must name the same tasks, in any order, with none missing or
                // doubled.
                Assert.That(pack.Tasks.Select(static task => task.Id), Is.EquivalentTo(configured.Tasks.Keys));
                // The last task comes first, because the waiting must keep the order that the pictures need.
                while (pack.GetAvailablePins().FindLast(static task => !task.IsCompleted) is { } task)
                {
                    var looks = Looks(view);
                    kinds.Add(task.GetType());
                    // The result has to suit the kind of task: a stepwise cleanup takes its own
                    // step, a decoration the style 2, and others 0.
                    task.Complete(task switch { StepableCleanupTask step => step.Step, BaseDecorationTask => 2, _ => 0 }, isDiscount: false);
                    // While a Blocker is in the scene the change is still playing, and the
                    // pictures would be compared too early.
                    await Wait.Until(static () => Scene.FindFirst<Blocker>() == null, Game.Running);
                    Assert.That(Looks(view), Is.Not.EqualTo(looks), task.Id);
                }
            }
            Assert.That(data.IsCompleted, $"{room} can be finished");
            // A fresh copy builds its looks from the stored results and must match the one that
            // was played through.
            Assert.That(Looks(await Load(room)), Is.EqualTo(Looks(view)));
            // The last reward must be a RoomReward whose box exists and whose drops all have a
            // token configured.
            Assert.That(TokensConfig.FindCustomRoomBox(((RoomReward)data.Rewards[^1]).LootId)!.Drop.Select(static drop => TokensConfig.GetConfig(drop.Type, drop.Level)), Has.None.Null);

            // Undone from the last task to the first, which must lead back to the very pictures
            // the room began with.
            foreach (var task in view.TaskPacks.SelectMany(static pack => pack.Tasks).Reverse())
                task.ResetInBackground();
            Assert.That(Looks(view), Is.EqualTo(before));
        }
        // Ensures that the rooms together still exercise four kinds of task, so that none drops
        // out of this test unnoticed.
        Assert.That(kinds, Has.Count.EqualTo(4));
        Assert.That(Run.Errors, Is.Empty);
    }, limit: 300);

    [Test]
    public void PinsStayClearOfEachOtherAndOfThePagesBarsOnALowScreen() => Run.Play(async () =>
    {
        Player.Resize(600, 800);
        foreach (var room in RoomManager.RoomConfigs.Select(static config => config.Room))
            foreach (var pack in (await Load(room)).TaskPacks)
                foreach (var together in pack.Tasks.GroupBy(static task => task.TaskType))
                {
                    RoomObjectPin[] pins = [.. together.Select(static task => task.Pin)];
                    // Taken before the pins are shown and again after, because showing them must
                    // not change which corners are free.
                    var corners = Corners();
                    await Task.WhenAll(pins.Select(static pin => pin.DoShow()));
                    Assert.That(Corners(), Is.EqualTo(corners), "the tags were placed before");
                    foreach (var pin in pins)
                    {
                        Assert.That(pin.Position.Y, Is.InRange(-6, 5), pin.Id);
                        // The parts of a room are centred at x = -8 and 8, and a pin must lie
                        // within 6.7 of one of them. At x = -3 the distance is 5, which passes; at
                        // x = 1 it is 7, which fails.
                        Assert.That(Math.Abs(Math.Abs(pin.Position.X) - 8), Is.LessThan(6.7), pin.Id);
                        Assert.That(together.Where(other => other.Pin != pin && Vector3.Distance(other.Pin.Position, pin.Position) < 2.8), Is.Empty, pin.Id);
                    }

                    string[] Corners() => [.. pins.Select(pin => string.Join(' ', pin.GetContactInfo(pins).ValidAnchors))];
                }
    }, limit: 100);

    [Test]
    public void ABadgeHangsWhereItFitsAndOffTheOtherPins() => Run.Play(async () =>
    {
        var view = await Load(Room.Hall);
        var (pin, other) = (view.GetPin("Task-5-1")!, view.GetPin("Task-5-3")!);
        (pin.Position, other.Position) = (new(-8, 9, 0), new(-4, 6, 0));
        // The pins are initialised again after the move, so that they work from the new positions.
        foreach (var moved in (RoomObjectPin[])[pin, other])
            moved.Init(view, Room.Hall, 0, moved.Id!);
        // Shifting the whole room up or down by 3 moves both pins alike and must not change the
        // chosen corner.
        foreach (var lean in (float[])[0, 3, -3])
        {
            view.LocalPosition = new(0, lean, 0);
            Assert.That(pin.GetContactInfo([pin, other]).ValidAnchors, Is.EqualTo([Anchor.LowerLeft]));
        }
        Assert.That(other.GetContactInfo([pin, other]).ValidAnchors, Is.Empty, "it has no badge");
    });

    /// <summary>
    /// A name that begins with "Home/" counts as missing.
    /// </summary>
    [Test]
    public void EveryRoomHasAName() =>
        Assert.That(RoomManager.RoomConfigs.Select(static config => config.Room.Name()), Has.None.StartsWith("Home/"));

    [Test]
    public void TheAlbumShowsTheRoomsAsTheyAre()
    {
        // Compares the stored text for styles 0 to 3 with a fresh drawing, so a change to a room's
        // looks must come with new files.
        foreach (var config in RoomManager.RoomConfigs)
            for (var style = 0; style <= 3; style++)
                Assert.That(File.ReadAllText(RoomStills.FileOf(config.Room, style)), Is.EqualTo(RoomStills.Draw(config, style)), $"{config.Room} has changed: write the album's pictures anew");
    }

    [Test]
    public void ATaskThatIsNotConfiguredIsLeftOutAndAStyleThatIsGoneShowsTheOldLook() => Run.Play(async () =>
    {
        ((IDictionary<string, RoomTaskData>)HouseStorage.GetRoomTasksPackData(Room.Hall)![0].Tasks).Remove("Task-5-1");
        // The Hall has no style 7 for this task, so the old counter must stay visible. Both
        // changes come before Load, which reads them.
        HouseDataManager.CompleteTask(Room.Hall, "Task-6-2", 7);
        var view = await Load(Room.Hall);
        Assert.That(view.TaskPacks[0].Tasks, Has.Count.EqualTo(3));
        Assert.That(Looks(view), Does.Contain("OldCounter"));
        Assert.That(Run.Errors.Single(), Does.Contain("Task-5-1"));
    });

    [Test]
    public void ASecondBounceTakesTheFurnitureOverAndHandsItBackUnmoved() => Run.Play(async () =>
    {
        var sofa = ((BaseDecorationTask)(await Load(Room.Hall)).GetRoomTask("Task-5-3")!).RoomObject.SkinObjects[0].SceneObject;
        var home = sofa.Transform.GetLocalTransformData();
        var first = FurnitureChangeAnimation.Setup(sofa, FurnitureAnimationType.Solid);
        // The first bounce must still be moving when the second begins. If the second took that
        // displaced pose for the resting one, the sofa would not end at home.
        await Wait.Seconds(0.2, Game.Running);
        await Task.WhenAll(first, FurnitureChangeAnimation.Change(sofa, FurnitureAnimationType.Soft));
        Assert.That(sofa.Transform.GetLocalTransformData(), Is.EqualTo(home));
        Assert.That(Scene.FindAll<FurnitureChangeAnimation>(), Is.Empty);
    });
}
