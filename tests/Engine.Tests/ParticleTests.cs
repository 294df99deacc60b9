/*
 * Checks when particle systems emit, end, pause and repeat, what they draw, and how templates
 * describe them. Burst makes a standing system with a Listener, which passes the message of its
 * end on to _onEnd; unless a test replaces that, it notes name and clock time in _heard. Step runs
 * frames of a tenth of a second, so the times in the expected lists are whole tenths. End also
 * fails a test if the game has collected any error.
 */
using Trying;

namespace Engine.Tests;

public class ParticleTests
{
    public sealed class Listener : Component, IHearsParticles
    {
        /// <summary>
        /// Has to be set before the system can end. Burst does so right after adding the listener.
        /// </summary>
        public Action<ParticleSystem> Heard = null!;
        public void OnParticlesEnded(ParticleSystem system) => Heard(system);
    }

    private TestGame _game = null!;
    private readonly List<string> _heard = [];
    private Action<ParticleSystem> _onEnd = null!;

    [SetUp]
    public void Begin()
    {
        _game = new();
        _heard.Clear();
        _onEnd = s => _heard.Add($"{s.Name} {Clock.Time:0.0}");
    }

    [TearDown]
    public void End()
    {
        _game.Dispose();
        // Exceptions inside components are collected by the game and do not reach the test by
        // themselves, so they are looked for here.
        Assert.That(_game.Errors, Is.Empty);
    }

    /// <summary>Makes a system that emits ten particles at once, which live for half a second.</summary>
    private ParticleSystem Burst(string name = "Burst", SceneObject? parent = null)
    {
        var system = new SceneObject(name, parent).Add<ParticleSystem>();
        // Stopped and emptied first, so that the settings below are made on a system that does not
        // run. With AutoPlay off it then waits for Play.
        system.Stop(clear: true);
        (system.AutoPlay, system.Duration, system.StartLifetime) = (false, 0.1f, 0.5f);
        system.Bursts.Add(new(10));
        // The lambda reads _onEnd when the end is told, so a test can replace it after the system
        // was made.
        system.Object.Add<Listener>().Heard = s => _onEnd(s);
        return system;
    }

    /// <summary>
    /// Rounds before the cast, as a product just below a whole number would otherwise lose a frame.
    /// Step(1.2) runs 12 frames.
    /// </summary>
    private void Step(double seconds) => _game.Step((int)Math.Round(seconds * 10), 0.1);

    [Test]
    public void TheEndIsToldOnceForEachSystemAndLastForTheWhole()
    {
        var whole = Burst("Whole");
        var sparks = Burst("Sparks", whole.Object);
        var late = Burst("Late", whole.Object);
        late.StartDelay = 0.4f;
        // Playing the parent plays its children too.
        whole.Play();

        Step(0.1);
        // The late one counts as emitting while it waits out its delay, though it has no particles
        // yet.
        Assert.That((whole.Count, late.Count, whole.IsEmitting, late.IsEmitting), Is.EqualTo((10, 0, false, true)));
        Step(0.4);
        // At 0.5 the parent's own particles are gone. IsRunning(false) asks only the system
        // itself, IsRunning() also its children, of which Late still runs.
        Assert.That((whole.Count, whole.IsRunning(false), whole.IsRunning()), Is.EqualTo((0, false, true)));
        Step(1);
        // Late ends at 0.4 delay + 0.5 lifetime = 0.9. Whole has been empty since 0.5 but is told
        // only then, after its last child.
        Assert.That(_heard, Is.EqualTo(["Sparks 0.5", "Late 0.9", "Whole 0.9"]));

        // Nothing is left to run, and the effect can begin again.
        sparks.Play();
        Step(1);
        // The clock stood at 1.5, so Sparks ends at 2.0. A child played alone brings no second
        // message for Whole.
        Assert.That(_heard[3..], Is.EqualTo(["Sparks 2.0"]));
    }

    [Test]
    public void StoppingLetsTheLastFinishAndClearingEndsWithTheNextStep()
    {
        var (stopped, cleared, gone) = (Burst("Stopped"), Burst("Cleared"), Burst("Gone"));
        foreach (var system in new[] { stopped, cleared, gone })
        {
            (system.Looping, system.Duration) = (true, 1);
            system.Play();
        }
        Step(0.2);
        stopped.Stop();
        cleared.Stop(clear: true);
        // Turning the object off empties the system at once, and no end is told for it: "Gone" is
        // missing from the list below.
        gone.Object.SetActive(false);
        Assert.That((stopped.Count, cleared.Count, gone.Count), Is.EqualTo((10, 0, 0)));
        Assert.That(_heard, Is.Empty, "Nobody is told inside the call");
        Burst("Taken back before its first frame");

        Step(2);
        // Cleared is told in the frame after 0.2. Stopped emits no more, but its particles from
        // the beginning live out their 0.5 seconds.
        Assert.That(_heard, Is.EqualTo(["Cleared 0.3", "Stopped 0.5"]));
    }

    [Test]
    public void WhoeverHearsOfTheEndMayPlayAgainOrDestroy()
    {
        var (again, doomed) = (Burst("Again"), Burst("Doomed"));
        var plays = 0;
        _onEnd = s =>
        {
            if (s == doomed)
                s.Object.Destroy();
            else if (++plays < 3)
                s.Play();
        };
        again.Play();
        doomed.Play();
        Step(1.2);
        Assert.That((plays, again.Count, doomed.IsDestroyed), Is.EqualTo((2, 10, true)));
        Step(1);
        Assert.That((plays, again.IsRunning()), Is.EqualTo((3, false)));
    }

    [Test]
    public void BurstsAndRatesCountTheSameAtAnyFrameRate([Values(0.013, 0.1, 0.3)] double frame)
    {
        var system = Burst();
        (system.Duration, system.StartLifetime, system.MaxCount) = (2, 100, 1000);
        // The long lifetime and the high MaxCount let no particle die or be refused, so Count is
        // the number ever emitted.
        system.Rate = 20;
        system.Bursts = [new(5), new(3, 0.5f, 4, 0.25f)];
        system.Play();
        // The cast may drop part of a frame: 3 / 0.013 gives 230 frames, or 2.99 seconds. That is
        // still well past the duration of 2.
        _game.Step((int)(3 / frame), frame);
        // 5 from the first burst, 4 times 3 from the repeated one, and 20 a second for 2 seconds.
        Assert.That(system.Count, Is.EqualTo(5 + 12 + 40));
        Assert.That(system.IsEmitting, Is.False);
    }

    [Test]
    public void APausedSystemStandsAndTimeRunsAtItsSpeed()
    {
        var (slow, unscaled) = (Burst("Slow"), Burst("Unscaled"));
        slow.SimulationSpeed = 0.5f;
        unscaled.UnscaledTime = true;
        slow.Play();
        Step(0.4);
        slow.Pause();
        // A second Pause must change nothing; it does not switch the system on again.
        slow.Pause();
        Step(3);
        Assert.That(slow.Count, Is.EqualTo(10));
        slow.Play();
        Step(0.7);
        // At half speed the lifetime of 0.5 takes a full second: 0.4 before the pause and 0.6
        // after it. With 3 seconds of pause between them the end comes at 4.0.
        Assert.That(_heard, Is.EqualTo(["Slow 4.0"]));

        // With the clock's scale at 0 only the unscaled system moves on. It has run out after a
        // second, while the other still stands at its beginning.
        Clock.Scale = 0;
        unscaled.Play();
        slow.Play();
        Step(1);
        Assert.That((unscaled.Count, slow.IsEmitting), Is.EqualTo((0, true)));
    }

    [Test]
    public void APrewarmedSystemIsFullInTheSameFrame()
    {
        var system = Burst();
        (system.Looping, system.Prewarm, system.Duration, system.StartLifetime) = (true, true, 0.5f, 2);
        system.Bursts = [];
        system.Rate = 10;
        system.Play();
        // No frame has run. A rate of 10 over a lifetime of 2 keeps 20 alive, so Play has to run
        // through several loops of 0.5 seconds at once.
        Assert.That(system.Count, Is.EqualTo(20).Within(1));
        // A tall extent shows that the particles have different ages. Twenty born together at one
        // spot would not have spread yet.
        Assert.That(system.Bounds.Size.Y, Is.GreaterThan(2));
        Step(5);
        Assert.That(system.Count, Is.EqualTo(20).Within(1));
    }

    [Test]
    public void ASystemThatIsMovedOnShowsItsBurstInTheSameFrame()
    {
        var system = Burst();
        system.Play();
        system.MoveOn(0.001f);
        Assert.That(system.Count, Is.EqualTo(10));
        Step(1);
        // The thousandth run ahead does not move the end to another frame.
        Assert.That(_heard, Is.EqualTo(["Burst 0.5"]));
    }

    [Test]
    public void OneSeedSendsSeveralSystemsTheSameWays()
    {
        var systems = new[] { Burst("A"), Burst("B"), Burst("C") };
        foreach (var system in systems)
        {
            (system.StartSpeed, system.StartSize, system.StartLifetime) = (MinMaxCurve.Between(1, 9), MinMaxCurve.Between(0.1f, 1), 5);
            system.Seed = system.Name == "C" ? 8 : 7;
            system.Play();
        }
        Step(1);
        var bounds = systems.Select(s => s.Bounds).ToArray();
        Assert.That(bounds[1], Is.EqualTo(bounds[0]));
        Assert.That(bounds[2], Is.Not.EqualTo(bounds[0]));

        // The next play repeats the same ways.
        systems[0].Stop(clear: true);
        systems[0].Play();
        Step(1);
        Assert.That(systems[0].Bounds, Is.EqualTo(bounds[0]));
    }

    [Test]
    public void ParticlesStayBehindInTheWorldOrMoveWithTheirObject([Values] bool inWorld)
    {
        var system = Burst();
        (system.StartSpeed, system.StartSize, system.WorldSpace) = (0, 1, inWorld);
        system.Object.Transform.LocalScale = new(2, 2, 1);
        system.Play();
        Step(0.1);
        system.Transform.Position = new(10, 0, 0);
        Step(0.1);
        // Size 1 under a scale of 2 gives 2 by 2. The particles were born at 0 before the move, so
        // they stay there in world space and go to 10 with their object otherwise.
        Assert.That(system.Bounds, Is.EqualTo(new Bounds(new(inWorld ? 0 : 10, 0, 0), new(2, 2, 0))));
    }

    [Test]
    public void AMovingObjectLeavesParticlesAllAlongItsWay()
    {
        var system = Burst();
        (system.StartSpeed, system.StartSize, system.StartLifetime, system.WorldSpace) = (0, 0.1f, 5, true);
        (system.Looping, system.RateOverDistance, system.Bursts) = (true, 2, []);
        system.Play();
        // Moved between Play and the first frame, so the whole way falls into one step.
        system.Transform.Position = new(10, 0, 0);
        Step(0.1);
        Assert.That(system.Count, Is.EqualTo(20));
        // 20 particles half a unit apart span 19 × 0.5 = 9.5, and their own size adds 0.1.
        Assert.That(system.Bounds.Size.X, Is.EqualTo(9.6f).Within(0.1f));
        Step(1);
        Assert.That(system.Count, Is.EqualTo(20), "A standing object leaves none");
    }

    [Test]
    public void ColoursAndSpritesChangeWhileItRuns()
    {
        var system = Burst();
        system.Play();
        Step(0.1);
        // Colour and sprite are set after the particles were born, and must still show on them.
        system.ColorOverLifetime = new Color(1, 0, 0);
        system.Sprites.Add(Resources.Load<Sprite>("Icons/star")!);
        Step(0.1);
        var mesh = system.Geometry!;
        Assert.That(mesh.Colors.ToArray(), Is.All.EqualTo(new Color32(255, 0, 0)));
        // Ten particles with two triangles each make 60 indices, all in one part with the sprite's
        // texture.
        Assert.That(mesh.Parts.ToArray().Select(p => (p.Texture, p.IndexCount)), Is.EqualTo([(system.Sprites[0].Texture, 60)]));
    }

    /// <summary>
    /// The frame is a share of the four cells, counted from the upper left, while V grows upwards.
    /// 0 is the upper left cell with its bottom at 0.5. 0.5 × 4 = 2 is the first cell of the lower
    /// row. 1 would lie past the end and shows the last cell.
    /// </summary>
    [TestCase(0f, 0f, 0.5f)]
    [TestCase(0.5f, 0f, 0f)]
    [TestCase(1f, 0.5f, 0f)]
    public void AGridShowsItsFramesInRowsFromAbove(float frame, float left, float bottom)
    {
        var system = Burst();
        (system.Sheet, system.Columns, system.Rows, system.FrameOverLifetime) = (ParticleSheet.Grid, 2, 2, frame);
        system.Play();
        Step(0.1);
        var corners = system.Geometry!.Uvs();
        Assert.That((corners[0].X, corners[0].Y, corners[2].X, corners[2].Y), Is.EqualTo((left, bottom, left + 0.5f, bottom + 0.5f)));
    }

    [Test]
    public void RibbonsFollowTheirParticlesAndEndWithThem()
    {
        var system = Burst();
        var trails = system.Object.Add<ParticleTrails>();
        (system.StartSpeed, trails.Length) = (4, 0.2f);
        system.Bursts = [new(1)];
        system.Play();
        Step(0.1);
        Assert.That(trails.Geometry, Is.Null, "It has no way behind it yet");
        Step(0.3);
        // A ribbon covers the last 0.2 seconds of the way: at speed 4 that is 0.8 units.
        Assert.That(trails.Bounds.Size.Length(), Is.EqualTo(0.8f).Within(0.2f));
        // The ribbon reaches beyond its particle, and the system's own bounds do not include it.
        Assert.That(system.Bounds.Enclose(trails.Bounds).Size, Is.Not.EqualTo(system.Bounds.Size));
        // The particle reaches its lifetime of 0.5 here, and its ribbon goes with it.
        Step(0.1);
        Assert.That(trails.Geometry, Is.Null);
    }

    [Test]
    public void TemplatesWriteNumbersAndColoursAsPeopleDo()
    {
        using var content = new ContentFolder(("Fizz.template.json", """
            {
              "components": [{
                "type": "ParticleSystem",
                "Bursts": [12, [3, 0.5]], "Rate": 4, "StartSpeed": [1, 3], "SizeOverLifetime": [[0, 0], [0.5, 1], [1, 0]],
                "VelocityX": [[[0, 1]], [[0, 3]]],
                "StartColor": ["#FF0000", "#00FF00", "#0000FF"], "ColorOverLifetime": [[0, "#FFFFFF"], [1, "#FFFFFF00"]]
              }]
            }
            """));
        // The content folder can only be given to a new game, so the one from Begin is replaced.
        // End disposes of the new one.
        _game.Dispose();
        _game = new(new() { Seed = 1, ContentFolders = [content.Path] });

        var system = Resources.Load<SceneObject>("Fizz")!.Copy().Get<ParticleSystem>()!;
        Assert.That(system.Bursts, Is.EqualTo([new ParticleBurst(12), new ParticleBurst(3, 0.5f)]));
        // The first argument is the place in the lifetime, the second the random share. Halfway
        // between speeds 1 and 3 lies 2, the middle key of the size is 1, and halfway between the
        // flat curves 1 and 3 lies 2 again.
        Assert.That((system.Rate.Max, system.StartSpeed.Evaluate(0, 0.5f), system.SizeOverLifetime.Evaluate(0.5f, 0), system.VelocityX.Evaluate(0, 0.5f)), Is.EqualTo((4f, 2f, 1f, 2f)));
        // A list of colours without times is a choice, not a blend: each third of the random range
        // gives one of them unmixed.
        Assert.That(new[] { 0.1f, 0.5f, 0.9f }.Select(r => (Color32)system.StartColor.Evaluate(0, r)),
            Is.EqualTo([new Color32(255, 0, 0), new Color32(0, 255, 0), new Color32(0, 0, 255)]));
        Assert.That(system.ColorOverLifetime.Evaluate(0.5f, 0).A, Is.EqualTo(0.5f).Within(1e-5));
    }

    [Test]
    public void RunningAllocatesNothingAndStandingChangesNothing()
    {
        var system = Burst();
        system.Object.Add<ParticleTrails>();
        (system.Looping, system.Rate) = (true, 30);
        system.Play();
        new SceneObject("Camera").Add<Camera>().Transform.Position = new(0, 0, -10);
        // Runs first, so that the buffers have grown to their steady size before the memory is
        // measured.
        Step(3);
        Assert.That(Memory.Taken(() => Step(3)), Is.Zero);

        system.Stop(clear: true);
        // Lets the clearing reach the drawn world before the versions are noted.
        Step(0.2);
        var versions = Game.Current.World.LayerVersions.ToArray();
        Step(1);
        Assert.That(Game.Current.World.LayerVersions, Is.EqualTo(versions));
    }
}
