/*
 * Plays small skeletons written as JSON in a content folder and checks the poses, events, corners
 * and error messages that come out. Begin makes the folder, opens a game on it and adds one figure
 * of the Arm skeleton; End closes the game before the folder. Tests move time by stepping the game
 * or by calling Update on the figure, and read the result through Hand, Geometry, the heard events
 * or the errors of the game. Arm is written in pixels with y pointing down, so its goal at [100,
 * -100] lies at (10, 10) units.
 */
using System.Numerics;
using Newtonsoft.Json.Linq;
using Trying;

namespace Engine.Tests;

public class SkeletonTests
{
    /// <summary>
    /// At the scale of 0.1 used below, 20 by 10 pixels make a quad of 2 by 1 units, the size that
    /// the bounds are checked against.
    /// </summary>
    private const string Picture = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 10"><rect width="20" height="10" fill="#FF0000"/></svg>""";

    // An arm of two bones, each 100 pixels (10 units) long, that lies along x, and a flag on its end.
    private const string Arm = """
        {
          "origin": [0, 0], "scale": 0.1, "mixes": { "Rest > Lift": 0.5 },
          "bones": {
            "root": {},
            "upper": { "in": "root" },
            "lower": { "in": "upper", "at": [100, 0], "tip": [200, 0] },
            "hand": { "in": "lower", "at": [200, 0] },
            "goal": { "in": "root", "at": [100, -100] },
            "far": { "in": "root", "at": [300, 0] },
            "ring": { "in": "upper", "at": [100, 0], "inherit": "PlaceOnly" }
          },
          "slots": { "flag": "hand", "badge": { "bone": "root", "show": null } },
          "constraints": {
            "reach": { "ik": ["upper", "lower"], "to": "goal", "values": [0, 1] },
            "copy": { "transform": ["far"], "to": "hand", "values": [0, 0, 0] },
            "lay": { "path": ["far"], "along": ["root", "goal"], "values": [0.5, 0, 0, 0] }
          },
          "skins": [
            { "name": "default", "attachments": { "flag": "Red" } },
            { "name": "Blue", "attachments": { "flag": { "flag": { "sprite": "Blue", "color": "#0000FF" } }, "badge": "Blue" } },
            { "name": "Net", "attachments": { "badge": { "badge": { "sprite": "Red", "bones": ["root"], "grid": 1 } } } },
            { "name": "Twin", "attachments": { "badge": { "badge": { "sprite": "Blue", "parent": "badge", "skin": "Net" } } } },
            { "name": "Stiff", "attachments": { "badge": { "badge": { "sprite": "Blue", "parent": "badge", "skin": "Net", "deform": false } } } }
          ],
          "clips": {
            "Rest": { "length": 1 },
            "Lift": {
              "bones": { "upper": { "turn": [[0, 90], [1, 90]] } },
              "events": [[0, "go"], [0.5, "half", { "text": "way", "int": 2 }], [1, "top"]]
            },
            "Wave": { "length": 1, "slots": { "badge": { "show": [[0.5, "badge"]] } } },
            "Bend": {
              "slots": { "badge": { "show": [[0, "badge"]], "color": [[0, "#FF8000"]] } },
              "deform": [{ "slot": "badge", "mesh": "badge", "skin": "Net", "keys": [[0, "linear"], [1, [0, 0, 20, 0]]] }],
              "order": [[0, "flag", "badge"]]
            },
            "Mirror": { "bones": { "lower": { "scale": [[0, -1, 1]] } } },
            "Reach": { "constraints": { "reach": [[0, 1]] } },
            "ReachBack": { "constraints": { "reach": [[0, 1, -1]] } },
            "Copy": { "constraints": { "copy": [[0, 1, 1, 0]] } },
            "Lay": { "constraints": { "lay": [[0, 0.5, 0, 1, 1]] } }
          }
        }
        """;

    private ContentFolder _content = null!;
    private TestGame _game = null!;
    private SkeletonAnimation _figure = null!;
    private readonly List<string> _heard = [];

    [SetUp]
    public void Begin()
    {
        _content = new(("Arm/Arm.skeleton.json", Arm), ("Arm/Red.svg", Picture), ("Arm/Blue.svg", Picture));
        _game = new(_content.Options);
        _figure = NewFigure("Arm/Arm");
        // NUnit by default runs the tests of a class on one instance, so the list may still hold
        // what an earlier test heard.
        _heard.Clear();
    }

    [TearDown]
    public void End()
    {
        _game.Dispose();
        _content.Dispose();
    }

    [Test]
    public void AClipCallsOutInOrderAndItsEndMaySetTheNextOne()
    {
        // Lift states no length and ends with its last key at 1 s. Complete handlers run before
        // CompleteOnce ones, although Once was added first; the second of those sets Rest, which
        // interrupts Lift before Rest starts. An event without text or number is heard as its
        // name, a space and 0.
        var lift = _figure.SetAnimation(0, "Lift", false);
        lift.Event += (_, e) => _heard.Add($"{e.Name} {e.Text}{e.Int}");
        lift.CompleteOnce += Once;
        lift.Complete += _ => _heard.Add("complete");
        lift.CompleteOnce += _ => _figure.SetAnimation(0, "Rest", true);
        lift.Interrupt += _ => _heard.Add("replaced");
        _figure.State.Start += entry => _heard.Add("start " + entry.Clip.Name);

        _game.Step(61);

        Assert.That(_heard, Is.EqualTo(["go 0", "half way2", "top 0", "complete", "once", "replaced", "start Rest"]));
        Assert.That(_figure.State.GetCurrent(0)!.Clip.Name, Is.EqualTo("Rest"));

        // The list of handlers is emptied before they run, so what this one adds waits for the next completion.
        void Once(TrackEntry entry)
        {
            _heard.Add("once");
            entry.CompleteOnce += Once;
        }
    }

    [Test]
    public void OneLongStepRaisesAllThatLiesOnTheWay()
    {
        var rounds = 0;
        var lift = _figure.SetAnimation(0, "Lift", true);
        lift.Complete += _ => rounds++;
        _figure.State.Event += (_, e) => _heard.Add(e.Name);

        // A step of no length raises the event at time 0, which the next step must not raise
        // again. From there 2.5 s pass the clip's end twice, so two rounds complete, and the last
        // half lies exactly on the time reached and still counts.
        _figure.Update(0);
        Assert.That(_heard, Is.EqualTo(["go"]));
        _figure.Update(2.5f);

        Assert.That(rounds, Is.EqualTo(2));
        Assert.That(_heard, Is.EqualTo(["go", "half", "top", "go", "half", "top", "go", "half"]));
    }

    [Test]
    public void WhoeverWaitsIsFreedHoweverTheClipEnds() => _game.Play(async () =>
    {
        var time = Clock.Time;
        var first = _figure.SetAnimation(0, "Lift", false);
        // Both waits are noted before the test waits itself, and both must have gone on by the
        // time it does.
        _ = Note(first.Completed(default), "first");
        _ = Note(first.Ended(default), "second");
        await first.Completed(default);
        Assert.That(_heard, Is.EqualTo(["first", "second"]));
        Assert.That(Clock.Time - time, Is.EqualTo(1).Within(0.001));
        Assert.That(first.Completed(default).IsCompletedSuccessfully);

        var replaced = _figure.SetAnimation(0, "Lift", false);
        // Being replaced cancels Completed, while Ended comes back with false, so its caller can
        // go on without catching. The tasks are read without an await, so SetAnimation has to
        // settle them before it returns.
        var (completed, ended) = (replaced.Completed(default), replaced.Ended(default));
        _figure.SetAnimation(0, "Rest", true);
        Assert.That(completed.IsCanceled);
        Assert.That(ended.Result, Is.False);

        // Clearing the tracks and destroying the object cancel Completed just as a replacement
        // does.
        var cleared = _figure.State.GetCurrent(0)!.Completed(default);
        _figure.State.ClearTracks();
        Assert.That(cleared.IsCanceled);

        var orphan = _figure.SetAnimation(0, "Lift", false).Completed(default);
        _figure.Object.Destroy();
        Assert.That(orphan.IsCanceled);

        async Task Note(Task wait, string name)
        {
            await wait;
            _heard.Add(name);
        }
    });

    [Test]
    public void NobodyGoesOnAfterAClipWhenTheGameEnds()
    {
        // Ended gives false when a clip is replaced, but the end of the game cancels it, so the
        // code behind an await does not run on. End disposes of the game a second time, which
        // Dispose has to bear.
        var ended = _figure.SetAnimation(0, "Lift", false).Ended(default);
        _game.Dispose();
        Assert.That(ended.IsCanceled);
    }

    [Test]
    public void WhoeverWaitedWhenTheSkeletonWasExchangedSetsTheNextClipOnTheNewOne()
    {
        // Runs up to its await at once, so Lift is set before Initialize exchanges the state.
        // Initialize then frees the waiter, whose next line sets Rest. The new state has to be in
        // place by then, since a clip set on the old one would not be found by GetCurrent.
        LiftThenRest().Forget();
        _figure.Initialize(overwrite: true);
        Assert.That(_figure.State.GetCurrent(0)?.Clip.Name, Is.EqualTo("Rest"));

        async Task LiftThenRest()
        {
            await _figure.SetAnimation(0, "Lift", false).Ended(Game.Running);
            _figure.SetAnimation(0, "Rest", true);
        }
    }

    [Test]
    public void ClipsMixQueueAndHoldTheirLastPose()
    {
        _figure.SetAnimation(0, "Rest", true);
        _game.Step();
        // Rest > Lift mixes over 0.5 s, so after 0.25 s the arm stands at 45 degrees, and its
        // hand, 20 units out, is at 20 * 0.7071 = 14.142 both ways. Two seconds later Lift is past
        // its end, but a clip that does not loop keeps its last pose and its track.
        var lift = _figure.SetAnimation(0, "Lift", false);
        _figure.Update(0.25f);
        AssertNear(Hand, 14.142f, 14.142f, "half-way through its mix of 0.5 s");
        _figure.Update(2);
        AssertNear(Hand, 0, 20);
        Assert.That((lift.IsComplete, lift.IsCurrent), Is.EqualTo((true, true)));

        _figure.SetAnimation(0, "Lift", false).MixDuration = 0;
        // The queued Rest waits for the end of Lift at 1 s. An Update of 1.25 s passes that point,
        // and the 0.25 s left over go to Rest instead of being dropped.
        var next = _figure.State.AddAnimation(0, "Rest", true);
        Assert.That(next.IsCurrent, Is.False);
        _figure.Update(1.25f);
        Assert.That(next.IsCurrent);
        Assert.That(next.Time, Is.EqualTo(0.25f).Within(1e-4));

        // With a mix of 0 s the setup pose is back without an Update. Names of clips are compared
        // with their case, so lift does not find Lift.
        _figure.State.SetEmptyAnimations(0);
        AssertNear(Hand, 20, 0);
        Assert.That(() => _figure.SetAnimation(0, "lift", false), Throws.ArgumentException.With.Message.EqualTo("Animation not found: lift"));
    }

    [Test]
    public void APartThatOneClipMirrorsNeverVanishesInTheMix()
    {
        _figure.SetAnimation(0, "Rest", true);
        _game.Step();
        // Mirror takes the x scale of lower from 1 to -1, and the hand stands at 10 + 10 * scale.
        // After 0.24 of 0.5 s a plain mix would give 1 - 2 * 0.48 = 0.04 and squash the bone to
        // almost nothing. Expected are 0.5 just before the middle and -0.5 just after it, hence 15
        // and 5, and -1 at the end.
        _figure.SetAnimation(0, "Mirror", false).MixDuration = 0.5f;
        _figure.Update(0.24f);
        AssertNear(Hand, 15, 0, "half as long, still on its old side");
        _figure.Update(0.02f);
        AssertNear(Hand, 5, 0, "flipped over");
        _figure.Update(1);
        AssertNear(Hand, 0, 0);
    }

    /// <summary>
    /// Lift turns upper by 90 degrees, which takes ring from (10, 0) to (0, 10). The goal at (10,
    /// 10) can be reached with the joint of the two bones at (0, 10) or (10, 0); the -1 in the key
    /// of ReachBack picks the second, and the hand ends on the goal either way. Copy brings far
    /// from (30, 0) to the hand, and Lay puts it half-way along the line from root to goal, at (5,
    /// 5).
    /// </summary>
    [TestCase("Lift", "ring", 0, 10)]
    [TestCase("Reach", "lower", 0, 10)]
    [TestCase("Reach", "hand", 10, 10)]
    [TestCase("ReachBack", "lower", 10, 0)]
    [TestCase("ReachBack", "hand", 10, 10)]
    [TestCase("Copy", "far", 20, 0)]
    [TestCase("Lay", "far", 5, 5)]
    public void BonesStandWhereClipsAndConstraintsPutThem(string clip, string bone, float x, float y)
    {
        // The pose of time 0 is there as soon as the clip is set, so no Update is needed.
        _figure.SetAnimation(0, clip, false);
        AssertNear(_figure.Skeleton.FindBone(bone)!.Position, x, y);
    }

    [Test]
    public void SkinsShowAtOnceAndCountForAllFigures()
    {
        // Loaded from the same address. It must keep its 4 corners whatever the first figure
        // wears, yet find the skins that are added later through the data of the first.
        var other = NewFigure("Arm/Arm");
        AssertNear(new(_figure.Bounds.Size.X, _figure.Bounds.Size.Y), 2, 1);

        _figure.Wear("Blue");
        _figure.SetAnimation(0, "Wave", false);
        // Wave shows the badge from 0.5 s on, and Blue has a picture for it: two quads with 4
        // corners each.
        _figure.Update(1);
        var blue = _figure.Skeleton.FindSlot("flag")!;
        Assert.That(_figure.Geometry.VertexCount, Is.EqualTo(8), "the flag and the badge that the clip shows");
        Assert.That(_figure.Geometry.Colors[0], Is.EqualTo(new Color32(0, 0, 255)));
        // Geometry follows a colour set by code without another Update; an alpha of 0.5 gives
        // 127.5, rounded to 128.
        blue.Color = new(1, 1, 0.5f, 0.5f);
        Assert.That(_figure.Geometry.Colors[0].A, Is.EqualTo(128));
        Assert.That(other.Geometry.VertexCount, Is.EqualTo(4));
        _figure.Skeleton.SetSlotsToSetupPose();
        Assert.That(blue.Color, Is.EqualTo(Color.White));

        var data = _figure.Data!;
        var red = Resources.Load<Sprite>("Arm/Red")!;
        // The name copy exists, but as a transform constraint and not as an IK one. A section that
        // fails must leave no skin behind, so the four can share the name New and it is still free
        // for the good one further down.
        foreach (var (section, fault) in new[]
        {
            ("""{ "name": "New", "bones": ["tail"] }""", "Skin bone not found: tail"),
            ("""{ "name": "New", "ik": ["copy"] }""", "Skin IK constraint not found: copy"),
            ("""{ "name": "New", "attachments": { "flag": { "flag": "Gone" } } }""", "Error reading attachment: flag, skin: New"),
            ("""{ "name": "New", "attachments": { "flag": { "flag": { "sprite": "Red", "parent": "net" } } } }""", "Parent mesh not found: net"),
        })
            Assert.That(() => data.AddSkin(JObject.Parse(section), Find), Throws.TypeOf<FormatException>().With.Message.EqualTo(fault));
        Assert.That(data.FindSkin("New"), Is.Null);

        // There is no slot tail and no picture Gone, yet no error comes: an attachment for an
        // unknown slot is passed over. The grid of 2 by 1 cells has 3 * 2 = 6 corners.
        var added = data.AddSkin(JObject.Parse("""
            { "name": "New", "ik": ["reach"], "attachments": {
              "tail": "Gone",
              "flag": { "flag": { "sprite": "Red", "bones": ["lower", "hand"], "grid": [2, 1] } } } }
            """), Find);
        // Borrows the net from the flag of New, so it has 6 corners without a grid of its own.
        data.AddSkin(JObject.Parse("""{ "name": "Linked", "attachments": { "flag": { "flag": { "sprite": "Red", "parent": "flag", "skin": "New" } } } }"""), Find);
        other.Wear("New");
        Assert.That(added.Constraints, Has.Count.EqualTo(1));
        Assert.That(other.Geometry.VertexCount, Is.EqualTo(6));
        AssertNear(new(other.Bounds.Size.X, other.Bounds.Size.Y), 2, 1, "the net lies as the picture did");
        other.Wear("Linked");
        Assert.That(other.Geometry.VertexCount, Is.EqualTo(6));

        Sprite? Find(string name) => name == "Red" ? red : null;
    }

    /// <summary>
    /// The second deform key moves the second corner by 20 pixels, which is 2 units, and half-way
    /// between the keys that is 1: a net 2 wide becomes 3 wide. Twin borrows the net of Net and
    /// follows its deform; Stiff borrows it with deform off and stays at 2.
    /// </summary>
    [TestCase("Net", 3)]
    [TestCase("Twin", 3)]
    [TestCase("Stiff", 2)]
    public void ClipsDeformNetsTintSlotsAndChangeTheOrder(string skin, float width)
    {
        _figure.Wear(skin);
        _figure.SetAnimation(0, "Bend", false);
        _figure.Update(0.5f);
        // Code sets white at half alpha after the clip has tinted the slot, and neither wipes out
        // the other: red, green and blue come from the clip's FF8000, the alpha from 0.5 * 255.
        _figure.Skeleton.FindSlot("badge")!.Color = new(1, 1, 1, 0.5f);

        var net = _figure.Geometry.Vertices[..4];
        Assert.That(net[1].X - net[0].X, Is.EqualTo(width).Within(1e-4), "the badge now comes first, its lower right corner pulled");
        Assert.That(_figure.Geometry.Colors[0], Is.EqualTo(new Color32(255, 128, 0, 128)));
    }

    [Test]
    public void ANetThatHangsOnTwoLegsFollowsBothInItsMiddle()
    {
        _content.Write("Arm/Skirt.skeleton.json", """
            { "scale": 0.1, "bones": { "waist": {}, "right": { "in": "waist", "at": [-10, 20] }, "left": { "in": "waist", "at": [10, 20] } },
              "slots": { "skirt": "waist" },
              "skins": [{ "name": "default", "attachments": { "skirt": { "skirt": { "sprite": "Red", "at": [0, 20], "bones": ["right", "waist", "left"], "grid": [2, 1] } } } }],
              "clips": { "Step": { "bones": { "left": { "move": [[0, 20, 0]] } } } } }
            """);
        // The legs stand 10 pixels to each side of the waist, in line with the ends of a picture
        // 20 pixels wide, whose 2 cells make 3 corners in a row. Step moves the left leg by 20
        // pixels, 2 units: the corner beside it goes along almost fully, the far one hardly, and
        // the middle one takes half, 1 unit.
        _figure = NewFigure("Arm/Skirt");
        var before = Hem();
        _figure.SetAnimation(0, "Step", false);
        _figure.Update(0);

        var moved = Hem().Zip(before, static (now, then) => now - then).ToArray();
        Assert.That(moved[0], Is.LessThan(0.3f), "at the leg that stands");
        Assert.That(moved[1], Is.EqualTo(1).Within(0.01f), "half way between the legs");
        Assert.That(moved[2], Is.GreaterThan(1.7f), "at the leg that steps aside");

        // Copies the numbers out, because those from before the step have to outlast the next
        // pose.
        float[] Hem() => [.. _figure.Geometry.Vertices[..3].ToArray().Select(static corner => corner.X)];
    }

    [Test]
    public void HigherTracksComeOnTopOfLowerOnes()
    {
        // The turns of both tracks add up: 90 + 90 = 180 degrees puts the hand at (-20, 0).
        // Clearing track 1 poses the arm again from the track that is left, clearing the rest
        // leaves the pose as it stands, and ClearState brings back the setup pose.
        _figure.SetAnimation(0, "Lift", false);
        _figure.SetAnimation(1, "Lift", false);
        AssertNear(Hand, -20, 0);
        _figure.State.ClearTrack(1);
        AssertNear(Hand, 0, 20);
        _figure.State.ClearTracks();
        AssertNear(Hand, 0, 20, "nothing plays, so it stays");
        _figure.ClearState();
        AssertNear(Hand, 20, 0);
    }

    [Test]
    public void AFaultyFileNamesWhatIsMissingAndShowsTheRest()
    {
        // Both replacements look for the exact spelling and spacing in Arm; if that changes there,
        // nothing is replaced and the expected errors do not appear.
        _content.Write("Arm/Torn.skeleton.json", Arm.Replace("\"flag\": \"Red\"", "\"flag\": \"Rad\"").Replace("\"in\": \"lower\"", "\"inn\": 1, \"in\": \"elbow\""));
        var torn = NewFigure("Arm/Torn");
        torn.Wear("Blue", "Green");

        // The default flag is lost with its picture, but Blue brings its own, so one quad is left.
        // The unknown Green does not keep Blue from being worn.
        Assert.That(torn.Geometry.VertexCount, Is.EqualTo(4));
        Assert.That(_game.Errors, Is.EqualTo([
            "Arm/Torn.skeleton.json: bone hand has no \"inn\"",
            "Arm/Torn.skeleton.json: there is no bone elbow for bone hand",
            "Arm/Torn.skeleton.json: Error reading attachment: flag, skin: default: there is no picture Rad",
            "Figure: the skeleton Torn has no skin Green"]));
    }

    [TestCase("""{ "bones": ["body"] }""", "Bad.skeleton.json(2): bones should hold parts with names")]
    [TestCase("""{ "bones": { "body": { "at": "left" } } }""", "Bad.skeleton.json(2): bones.body cannot be read: ")]
    [TestCase("""{ "bones": { "body": {} }, "clips": { "Idle": { "bones": { "body": { "turn": [1, 90] } } } } }""", "Bad.skeleton.json(2): clips.Idle.bones.body cannot be read: ")]
    public void AFaultInAFileIsToldWithItsPlace(string text, string message)
    {
        _content.Write("Bad.skeleton.json", "\n" + text);
        Assert.That(() => Resources.Load<SkeletonData>("Bad"), Throws.TypeOf<ContentException>().With.Message.StartsWith(message));
    }

    [Test]
    public void ObjectsFollowBonesAndBonesFollowCode()
    {
        var follower = new SceneObject("Follower").Add<BoneFollower>();
        (follower.Bone, follower.Figure) = ("hand", _figure);
        _figure.SetAnimation(0, "Lift", true);
        _game.Step();
        AssertNear(new(follower.Transform.Position.X, follower.Transform.Position.Y), 0, 20);
        Assert.That(follower.Transform.WorldAngles.Z, Is.EqualTo(90).Within(0.01));

        // No step follows, so the place must be up to date whenever it is read: the hand at (0,
        // 20) times the scale of 2.
        _figure.Transform.LocalScale = new(2, 2, 1);
        AssertNear(new(follower.Transform.Position.X, follower.Transform.Position.Y), 0, 40, "also between frames");
        Assert.That(follower.Transform.WorldScale.X, Is.EqualTo(2).Within(1e-4));

        // Held counts in the units of the skeleton and wins over Lift, which is still playing: (3,
        // 4) times the scale of 2 gives (6, 8).
        _figure.Skeleton.FindBone("hand")!.Held = new(3, 4);
        _game.Step();
        AssertNear(new(follower.Transform.Position.X, follower.Transform.Position.Y), 6, 8);

        follower.Bone = "tail";
        _game.Step(10);
        Assert.That(_game.Errors, Is.EqualTo(["Follower: the skeleton Arm has no bone tail"]), "told once, not in every frame");
    }

    [Test]
    public void AFrozenFigureStaysAndPlayingAllocatesNothing()
    {
        var lift = _figure.SetAnimation(0, "Lift", true);
        // These frames and one reading of Geometry get first-time work out of the way, so that
        // steady play is what is measured.
        _game.Step(3);
        _ = _figure.Geometry;
        var frame = 10;
        Assert.That(Memory.Taken(() =>
        {
            // 100 steps of 0.01 s on top of the frames before take Lift past its end, so the loop
            // and its events are measured too.
            for (var i = 0; i < 100; i++)
            {
                _figure.StepFrame(0.01, frame++);
                _ = _figure.Geometry;
            }
        }), Is.Zero);

        // Here Enabled stops the time of the figure but not its drawing, so IsActiveAndEnabled
        // stays true.
        _figure.Enabled = false;
        var time = lift.Time;
        _game.Step(5);
        Assert.That(lift.Time, Is.EqualTo(time));
        Assert.That(_figure.IsActiveAndEnabled, "it is still drawn");
        _figure.Enabled = true;
        _game.Step(5);
        Assert.That(lift.Time, Is.GreaterThan(time));
    }

    [Test]
    public void AnEntryServesAgainOnceNothingShowsIt() => _game.Play(async () =>
    {
        var state = _figure.State;
        var lift = state.SetAnimation(0, "Lift", false);
        lift.Event += (_, e) => _heard.Add(e.Name);
        await lift.Completed(default);

        var rest = state.SetAnimation(0, "Rest", true);
        // The old entry is still part of the picture while Rest comes in, so Repeat has to play a
        // new one in its place.
        Assert.That(state.Repeat(lift), Is.Not.SameAs(lift), "It is still being mixed out");
        state.Repeat(rest);
        await Wait.Seconds(0.6, Game.Running);

        _heard.Clear();
        // With the mix over, the same entry starts again from 0 and keeps its handler, so the
        // three events are heard without a new subscription.
        Assert.That(state.Repeat(lift), Is.SameAs(lift));
        Assert.That(await lift.Ended(default), Is.True);
        Assert.That(_heard, Is.EqualTo(["go", "half", "top"]));
        Assert.That(lift.Time, Is.EqualTo(1).Within(0.02));
    });

    [Test]
    public void ASkeletonFromAnotherSharesItsClipsAndChangesOnlyWhatItWrites()
    {
        _content.Write("Long/Long.skeleton.json", """
            { "from": "Arm/Arm", "bones": { "hand": { "at": [300, 0] } }, "slots": { "ring": "ring" },
              "skins": [{ "name": "default", "from": "default", "attachments": { "ring": "Gold" } }],
              "clips": { "Rest": { "length": 3 } } }
            """);
        _content.Write("Long/Gold.svg", Picture);
        // The tuple is worked out from left to right, so arm is read from the old figure before
        // the new one takes its place.
        var (arm, longer) = (_figure.Data!, (_figure = NewFigure("Long/Long")).Data!);
        _figure.SetAnimation(0, "Lift", false);
        _game.Step();

        // The hand sits at 300 pixels instead of 200, so the same turn by 90 degrees takes it to
        // (0, 30).
        AssertNear(Hand, 0, 30);
        Assert.That(longer.FindClip("Lift"), Is.SameAs(arm.FindClip("Lift")));
        Assert.That((arm.FindClip("Rest")!.Duration, longer.FindClip("Rest")!.Duration), Is.EqualTo((1f, 3f)));
        // Slot 2 is the added ring, behind flag and badge. The new default skin keeps the flag and
        // gains the ring, while Arm stays at 2 slots without it: what the second skeleton writes
        // must not reach the data of the first.
        Assert.That(new[] { longer.DefaultSkin.Get(0, "flag"), longer.DefaultSkin.Get(2, "ring") }, Has.None.Null);
        Assert.That((arm.Slots.Count, arm.DefaultSkin.Get(2, "ring"), longer.Skins.Count), Is.EqualTo((2, (Attachment?)null, arm.Skins.Count)));
        Assert.That(_game.Errors, Is.Empty);
    }

    [Test]
    public void ASkeletonFromAChangedOneHasThoseChangesToo()
    {
        _content.Write("Long.skeleton.json", """{ "from": "Arm/Arm", "bones": { "hand": { "at": [300, 0] } }, "slots": { "ring": "hand" } }""");
        _content.Write("Last.skeleton.json", """{ "from": "Long", "slots": { "ring": { "show": null }, "tail": "hand" } }""");
        var (longer, last) = (NewFigure("Long").Data!, NewFigure("Last").Data!);

        Assert.That(last.FindBone("hand")!.Setup, Is.EqualTo(longer.FindBone("hand")!.Setup));
        // Skip(2) passes over the flag and badge of Arm. Last changes just the show of ring, so
        // its bone still comes from Long, and tail shows an attachment of its own name by default.
        // Long must go on showing its ring, or the change went into shared data.
        Assert.That(last.Slots.Skip(2).Select(static slot => (slot.Name, slot.Bone.Name, slot.Shown)), Is.EqualTo([("ring", "hand", (string?)null), ("tail", "hand", "tail")]));
        Assert.That(longer.Slots.Select(static slot => slot.Shown).Last(), Is.EqualTo("ring"));
        Assert.That(_game.Errors, Is.Empty);
    }

    /// <summary>
    /// With moveScale 1 the root moves 1 unit a second, so the time is added to x. At 0.9 s Rest
    /// gives 20 + 0.9; at 1.25 s Lift is half mixed in, 14.14 + 1.25 = 15.39; once the mix is over
    /// the hand is at (time, 20). Wave starts at 2 s and shows the badge 0.5 s later, and the null
    /// row at 3 s takes it away.
    /// </summary>
    [TestCase(0.9f, 20.9f, 0, null)]
    [TestCase(1.25f, 15.39f, 14.14f, null)]
    [TestCase(2.75f, 2.75f, 20, "badge")]
    [TestCase(3.5f, 3.5f, 20, null)]
    public void AJoinedClipPlaysItsRowsAndItsOwnKeysOverThem(float time, float x, float y, string? badge)
    {
        _content.Write("Gag.skeleton.json", """
            { "from": "Arm/Arm", "moveScale": 1, "clips": { "Gag": { "length": 4,
              "play": [[0, "Rest"], [1, "Lift", { "loop": true, "mix": 0.5, "speed": 0.5 }]],
              "over": [[2, "Wave"], [3, null]],
              "bones": { "root": { "move": [[0, 0, 0], [4, 4, 0]] } }, "events": [[2.5, "reaction"]] } } }
            """);
        _figure = NewFigure("Gag");
        var clip = _figure.SetAnimation(0, "Gag", false).Clip;
        _figure.Update(time);

        Assert.That(Vector2.Distance(Hand, new(x, y)), Is.LessThan(0.05f));
        Assert.That(_figure.Skeleton.FindSlot("badge")!.Shown, Is.EqualTo(badge));
        // At half speed from 1 s on, the events of Lift at 0, 0.5 and 1 fall on 1, 2 and 3 s, and
        // its loop begins again at 3. The next half would fall on 4 s, the end of the clip, and is
        // left out.
        Assert.That(clip.Events.Select(static e => (e.Name, e.Time)), Is.EqualTo([("go", 1f), ("half", 2f), ("reaction", 2.5f), ("top", 3f), ("go", 3f)]));
    }

    private Vector2 Hand => _figure.Skeleton.FindBone("hand")!.Position;

    private static SkeletonAnimation NewFigure(string address)
    {
        // The name Figure returns in the error message about a missing skin.
        var figure = new SceneObject("Figure").Add<SkeletonAnimation>();
        figure.Data = Resources.Load<SkeletonData>(address);
        return figure;
    }

    /// <summary>
    /// Compares by distance, with 0.01 units to spare for rounding.
    /// </summary>
    private static void AssertNear(Vector2 place, float x, float y, string because = "") =>
        Assert.That(Vector2.Distance(place, new(x, y)), Is.LessThan(0.01f), $"{place} {because}");
}
