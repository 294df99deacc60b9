/*
 * Loads a scene with several kinds of episode events and checks how they start, end and are
 * cleared. Build starts a copy of the scene and adds buttons for its left action, its right action
 * and its pre-restart. Play notes the state at rest, taps these buttons and compares the same
 * objects at set times. The waits after a tap add up, so a change to one moves the later checks
 * too. ShowNames labels the objects on the screen.
 */
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>One of each kind of scene event. The left answer starts them, the right one ends them, and a replay removes them.</summary>
public sealed class EpisodeEventsScene : TestScene
{
    private DefaultEpisodeScene _scene = null!;

    protected override void Build()
    {
        TrialEpisode.Dress("Tracksuit");
        _scene = Resources.Load<SceneObject>("Trials/Events/Scene")!.Copy().Get<DefaultEpisodeScene>()!;
        TrialEpisode.Start(_scene).Forget();
        Overlay.Drawing += ShowNames;
        AddButton("Left", new(-4.5f, -13, -5), () => _scene.ActionL1(null).Forget());
        AddButton("Right", new(0, -13, -5), () => _scene.ActionR1(null).Forget());
        AddButton("Replay", new(4.5f, -13, -5), () => _scene.PreRestart1());
    }

    public override async Task Play(Player player)
    {
        var (water, trail, gate) = (On<ParticleSystem>("VfxEpisodeEvent"), On<TrailRenderer>("TrailEpisodeEvent"), On<PortalAnimation_23_3>("PortalAnimation_23_3").Transform);
        var (bun, cloud, line) = (On<ObjectPositionEpisodeEvent>("ObjectPositionEpisodeEvent").Transform, On<ObjectScroller>("ObjectScrollerEpisodeEvent/Cloud"), On<LineAnimation_18_1>("LineAnimation_18_1"));
        var (nola, dog) = (_scene.Nola!.Skeleton, _scene.Object.Find("RunAnimationOnSkeletonEvent")!.Get<SkeletonAnimation>()!);
        var lips = nola.Skeleton.FindSlot(Heroine.SkinStorage.SlotLists.Lips.Slots[0])!;
        await Wait.Seconds(0.3, Game.Running);
        // A scale of UnitZ is zero in x and y, so the gate has neither width nor height yet.
        Expect(!water.IsEmitting && !trail.IsEmitting && gate.LocalScale == Vector3.UnitZ, "a scene in which nothing has begun");
        // Kept from before the first tap, to tell what changed and what came back.
        var (lipsBefore, bunBefore) = (lips.Color, bun.Position);

        await player.Tap("Do Left");
        await Wait.Seconds(0.3, Game.Running);
        Expect(water.IsEmitting && trail.IsEmitting && bun.Position == bunBefore && lips.Color != lipsBefore, "what has no delay");
        // With the 0.3 before it, this makes 1.2 seconds since the tap, enough for the delayed
        // events checked below.
        await Wait.Seconds(0.9, Game.Running);
        Expect(bun.Position != bunBefore && cloud.Speed.X < -5 && lips.Color == Color.Black, "what has one, and a heroine who called out for a colour");
        // Now 1.6 seconds since the tap, for the gate, the dog and the running light.
        await Wait.Seconds(0.4, Game.Running);
        Expect(gate.LocalScale.X > 1.3 && dog.State.GetCurrent(0)!.Clip.Name == "Wag" && line.Progress > 0.3f, "an open gate, a running light and a dog that woke up");

        await player.Tap("Do Right");
        await Wait.Seconds(1.3, Game.Running);
        Expect(!water.IsEmitting && !trail.IsEmitting && gate.LocalScale == Vector3.UnitZ && cloud.Speed == default && lips.Color == lipsBefore, "the end of all that");
        // Starts the events once more, so that the replay has something to remove.
        await player.Tap("Do Left");
        await Wait.Seconds(0.5, Game.Running);
        await player.Tap("Do Replay");
        await Wait.Seconds(0.1, Game.Running);
        // Stricter than the check after the right answer: the particles already in the air must be
        // gone too, not just the emission.
        Expect(water.Count == 0 && !trail.IsEmitting && gate.LocalScale == Vector3.UnitZ, "nothing left for a replay");

        var circles = On<ParticleSystem>("Circles");
        // Updates and reads the colour four times. Three different values, with the fourth equal
        // to the first, prove a cycle of three.
        var colors = Enumerable.Range(0, 4).Select(_ => { line.UpdateSmallCirclesColor(); return circles.StartColor.Evaluate(0, 0); }).ToArray();
        Expect(colors.Distinct().Count() == 3 && colors[3] == colors[0], "three colours that come round again");
    }

    /// <summary>
    /// The name is a path below Stage, so it can lead to a child, as the one of the cloud does.
    /// </summary>
    private T On<T>(string name) where T : class => _scene.Object.Find("Stage/" + name)!.Get<T>()!;

    private void ShowNames()
    {
        // The dog's object stands outside Stage and is added by hand. The filter leaves out names
        // without "Event" or an underscore, so Circles gets no label.
        foreach (var thing in _scene.Object.Find("Stage")!.Children.Append(_scene.Object.Find("RunAnimationOnSkeletonEvent")!).Where(static thing => thing.Name.Contains("Event") || thing.Name.Contains('_')))
        {
            var place = Player.PlaceOf(thing);
            // The label's y is measured from the other edge of the screen than the place's, so it
            // is turned over.
            Overlay.Label(new(place.X - 60, Screen.Height - place.Y, Screen.Width, 20), thing.Name, 13, new(0.3f, 0.1f, 0.2f));
        }
    }
}
