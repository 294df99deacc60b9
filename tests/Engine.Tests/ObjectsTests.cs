/*
 * Checks how scene objects and their components live: the order of their steps, copying,
 * reparenting, pooling, uses and scene unloading. Begin makes a new TestGame for each test and End
 * disposes of it. The helper components Part and Meddler write their steps into the one static
 * list Part.Heard, which Begin empties. A test builds objects, runs frames with _game.Step where
 * it needs them, and compares that list or the tree with what it expects.
 */
using System.Numerics;
using Trying;

namespace Engine.Tests;

public class ObjectsTests
{
    private sealed class Part : Component
    {
        /// <summary>
        /// Static, so that parts on different objects, and Meddler too, write into one list and
        /// their order against each other can be read.
        /// </summary>
        public static readonly List<string> Heard = [];
        /// <summary>
        /// The copying test relies on this field: in the copy it must point at the copied child,
        /// not at the child of the template.
        /// </summary>
        [Stored] private Part? _friend;
        public Part? Friend { get => _friend; set => _friend = value; }

        protected override void OnWake()
        {
            // A component that is switched on while it wakes is enabled when all are awake.
            Enabled = true;
            Heard.Add($"wake {Name}");
        }

        protected override void OnEnable() => Heard.Add($"enable {Name}");
        protected override void OnStart() => Heard.Add($"start {Name}");
        protected override void OnUpdate() => Heard.Add($"update {Name}");
        protected override void OnDisable() => Heard.Add($"disable {Name}");
        protected override void OnDestroy() => Heard.Add($"destroy {Name}");
    }

    private TestGame _game = null!;

    [SetUp]
    public void Begin()
    {
        _game = new();
        Part.Heard.Clear();
    }

    [TearDown]
    public void End() => _game.Dispose();

    [Test]
    public void AnActiveTemplateWakesInsideTheCopyingCallParentFirst()
    {
        var template = SceneObject.Template("A");
        var child = SceneObject.Template("B", template);
        // Adding parts to a template wakes nothing. The expected list below begins with the copy,
        // so a step heard from the template itself would fail the test.
        template.Add<Part>().Friend = child.Add<Part>();

        var copy = template.Copy();

        // No frame has run yet, so these four steps happened inside Copy. Both objects wake before
        // either is enabled, and only the root gets the suffix "(Clone)".
        Assert.That(Part.Heard, Is.EqualTo(["wake A(Clone)", "wake B", "enable A(Clone)", "enable B"]));
        Assert.That(copy.Get<Part>()!.Friend!.Object, Is.SameAs(copy.Children[0]));
        _game.Step();
        // Start and update go object by object: A starts and updates before B starts. TakeLast(4)
        // leaves out the four steps already checked above.
        Assert.That(Part.Heard.TakeLast(4), Is.EqualTo(["start A(Clone)", "update A(Clone)", "start B", "update B"]));
    }

    [Test]
    public void AllRootsOfALoadedSceneWakeBeforeTheFirstIsEnabled()
    {
        var holder = SceneObject.Template("House");
        SceneObject.Template("A", holder).Add<Part>();
        SceneObject.Template("B", holder).Add<Part>();

        // The copies of both children become roots of the new scene and are woken in one call, so
        // B wakes before A is enabled. Waking them one after the other would give "wake A, enable
        // A, wake B, enable B".
        SceneObject.WakeTogether(TreeCopy.Make(holder.Children, null, false), Scene.Create("House"));

        Assert.That(Part.Heard, Is.EqualTo(["wake A", "wake B", "enable A", "enable B"]));
        Assert.That(Scene.Find("House")!.Roots.Select(r => r.Name), Is.EqualTo(["A", "B"]));
    }

    [Test]
    public void ADestroyedObjectReadsAsNullAndEndsItsFlows()
    {
        var part = new SceneObject("A").Add<Part>();
        // Object and token are taken while the part lives, so that the callback and the checks
        // need not ask a destroyed part for them.
        var (o, alive) = (part.Object, part.Alive);
        var readNull = false;
        // The callback runs when the token is cancelled. The variables still hold their
        // references, so the comparison has to come from the == of the engine's types, and it must
        // already say null at that moment.
        alive.Register(() => readNull = part == null && o == null);

        o.Destroy();

        Assert.That(readNull);
        Assert.That(part.IsAlive(), Is.False);
        Assert.That(part.Name, Is.EqualTo("A"));
        Assert.That(Part.Heard, Is.EqualTo(["wake A", "enable A", "disable A", "destroy A"]));
    }

    [Test]
    public void ReparentingKeepsTheWorldPlaceAndStaysFiniteUnderScaleZero()
    {
        var parent = new SceneObject("Parent") { Transform = { LocalPosition = new(1, 2, 3), LocalScale = new(2, 2, 1), LocalAngles = new(0, 0, 90) } };
        var child = new SceneObject("Child") { Transform = { LocalPosition = new(5, 5, 5) } };
        child.SetParent(parent);
        Assert.That(Vector3.Distance(child.Transform.Position, new(5, 5, 5)), Is.LessThan(1e-4));
        // The child had no rotation in the world, and its new parent is turned by 90 degrees. Its
        // local angle must be 0 - 90 = -90, which reads as 270.
        Assert.That(child.Transform.LocalAngles.Z, Is.EqualTo(270).Within(1e-3));

        // A scale of zero has no inverse, so no local position can give the world position set
        // next. The test asks only that the result is finite, since a NaN or an infinity in any
        // part would show in the length.
        parent.Transform.LocalScale = Vector3.Zero;
        child.Transform.Position = new(9, 9, 9);
        Assert.That(float.IsFinite(child.Transform.LocalPosition.Length()));
    }

    /// <summary>Calls an action inside one of its own steps.</summary>
    private sealed class Meddler : Component
    {
        public static string When = "";
        public static Action<Meddler> What = static _ => { };

        protected override void OnWake() => Hear("wake");
        protected override void OnEnable() => Hear("enable");
        protected override void OnStart() => Hear("start");
        protected override void OnUpdate() => Hear("update");
        protected override void OnLateUpdate() => Hear("late");
        protected override void OnDisable() => Hear("disable");
        protected override void OnDestroy() => Hear("destroy");

        /// <summary>
        /// Notes the step first and meddles afterwards, so steps set off by What stand after the
        /// one that caused them, and a step that throws is still in the list.
        /// </summary>
        private void Hear(string step)
        {
            Part.Heard.Add(step);
            if (step != When)
                return;
            // Cleared before the call, so that What runs once. Otherwise "off and on" inside
            // "enable" would enable the object again and meddle without end.
            When = "";
            What(this);
        }
    }

    /// <summary>
    /// "destroy alone" removes only the component and leaves its object. "park" turns the object
    /// off through an inactive parent, without touching its own switch.
    /// </summary>
    private static readonly Dictionary<string, Action<Meddler>> Meddling = new()
    {
        ["deactivate"] = m => m.Object.SetActive(false),
        ["off and on"] = m => { m.Object.SetActive(false); m.Object.SetActive(true); },
        ["destroy"] = m => m.Object.Destroy(),
        ["destroy alone"] = m => m.Destroy(),
        ["park"] = m => m.Object.SetParent(new SceneObject("Parked", null, false)),
        ["fail"] = _ => throw new FormatException("fault"),
    };

    /// <summary>
    /// Each case names the step to meddle in, the action, and all steps heard over two frames and a
    /// final Destroy. Deactivated in "wake", the component is never enabled, so it hears no
    /// "disable" either. Switched off and on in "update", it hears "disable enable" at once, still
    /// gets "late" in that frame and does not start again. Switched on again while being destroyed,
    /// it hears no second "enable".
    /// </summary>
    [TestCase("wake", "deactivate", "wake destroy")]
    [TestCase("wake", "off and on", "wake enable start update late update late disable destroy")]
    [TestCase("wake", "destroy", "wake destroy")]
    [TestCase("wake", "park", "wake destroy")]
    [TestCase("enable", "deactivate", "wake enable disable destroy")]
    [TestCase("enable", "off and on", "wake enable disable enable start update late update late disable destroy")]
    [TestCase("enable", "destroy", "wake enable disable destroy")]
    [TestCase("enable", "destroy alone", "wake enable disable destroy")]
    [TestCase("start", "deactivate", "wake enable start disable destroy")]
    [TestCase("start", "destroy", "wake enable start disable destroy")]
    [TestCase("start", "fail", "wake enable start update late update late disable destroy")]
    [TestCase("update", "off and on", "wake enable start update disable enable late update late disable destroy")]
    [TestCase("update", "destroy alone", "wake enable start update disable destroy")]
    [TestCase("update", "fail", "wake enable start update late update late disable destroy")]
    [TestCase("late", "park", "wake enable start update late disable destroy")]
    [TestCase("disable", "destroy", "wake enable start update late update late disable destroy")]
    [TestCase("disable", "off and on", "wake enable start update late update late disable destroy")]
    [TestCase("destroy", "destroy", "wake enable start update late update late disable destroy")]
    [TestCase("destroy", "destroy alone", "wake enable start update late update late disable destroy")]
    public void AComponentMayMeddleWithItsObjectInsideItsOwnSteps(string when, string what, string heard)
    {
        (Meddler.When, Meddler.What) = (when, Meddling[what]);
        var o = new SceneObject("Meddler");
        var meddler = o.Add<Meddler>();
        _game.Step(2);
        // In some cases the object is already destroyed here. The second call must add nothing,
        // which is why each expected list holds "destroy" once.
        o.Destroy();
        Assert.That(string.Join(" ", Part.Heard), Is.EqualTo(heard));
        Assert.That(meddler == null);
        // An exception in a step is collected under the object's name, and the component keeps
        // running: after a failed "start" the updates still come.
        Assert.That(_game.Errors, Is.EqualTo(what == "fail" ? ["Meddler: FormatException: fault"] : Array.Empty<string>()));
    }

    [Test]
    public void WhatIsDestroyedNeverComesBackIntoTheTree()
    {
        var parent = new SceneObject("Parent");
        var (child, root, scene) = (new SceneObject("Child", parent), new SceneObject("Root"), Scene.Create("Other"));
        child.Destroy();
        root.Destroy();

        // These three calls would each put an object back into a list of its parent or scene. They
        // must return without an exception and leave both lists empty.
        child.SiblingIndex = 0;
        child.SetParent(parent);
        root.MoveTo(scene);

        Assert.That(parent.Children, Is.Empty);
        Assert.That(scene.Roots, Is.Empty);
    }

    [Test]
    public void PooledChildrenHandedBackWhileTheirParentEndsLiveOn()
    {
        var pool = new SceneObject("Pool", null, false);
        var list = new SceneObject("List");
        Meddler.When = "destroy";
        // Runs inside the destroy step of the list, while Row is still its first child, and moves
        // it under the inactive pool.
        Meddler.What = m => m.Object.Children[0].SetParent(pool);
        list.Add<Meddler>();
        var row = new SceneObject("Row", list).Add<Part>();

        list.Destroy();

        Assert.That(row != null);
        // Only "destroy" is ruled out. Row may well hear "disable", as its new parent is inactive.
        Assert.That(Part.Heard, Has.None.EqualTo("destroy Row"));
        Assert.That(row!.Alive.IsCancellationRequested, Is.False);
    }

    [Test]
    public void AUseEndsForAllBeforeTheFirstFlowWakesUpAndTheNextOneIsUntouched()
    {
        var view = new SceneObject("View").Add<Part>();
        var button = new SceneObject("Button", view.Object).Add<Part>();
        var moved = 0f;
        // Bound to the button, the tween must end with the button's current use. No frame runs
        // before EndUse, so moved stays 0 unless the tween outlives it.
        Tween.Progress(t => moved = t, 1).BindTo(button);
        var seen = false;
        view.Alive.Register(() =>
        {
            // The view opens again while it is still closing.
            seen = button.Alive.IsCancellationRequested;
            view.Object.BeginUse();
        });
        // Kept because button.Alive gives another token once the next use has begun.
        var old = button.Alive;

        view.Object.EndUse();

        // The view's callback already found the button's token cancelled, so all tokens of a use
        // end before the first callback runs.
        Assert.That((seen, old.IsCancellationRequested), Is.EqualTo((true, true)));
        Assert.That((view.Alive.IsCancellationRequested, button.Alive.IsCancellationRequested), Is.EqualTo((false, false)));
        // Gives a surviving tween the chance to move. The new use must not carry on the flow of
        // the old one.
        _game.Step(5);
        Assert.That(moved, Is.Zero);
    }

    [Test]
    public void UnloadingASceneSparesWhatMovedAwayAndWhatIsMadeMeanwhile()
    {
        var board = Scene.Active;
        var house = Scene.Create("House");
        Scene.Active = house;
        var room = new SceneObject("Room").Add<Part>();
        var hand = new SceneObject("Hand").Add<Part>();
        // Takes the hand out of the house, so the unloading below passes it by.
        hand.Object.KeepAcrossScenes();
        SceneObject? late = null;
        Meddler.When = "destroy";
        // Makes an object while the active scene is being unloaded. It must land in the board, the
        // scene that was active before, and not go down with the house.
        Meddler.What = _ => late = new("Late");
        new SceneObject("Meddler").Add<Meddler>();

        house.Unload();

        Assert.That((room == null, hand == null, house == null), Is.EqualTo((true, false, true)));
        Assert.That(late!.Scene, Is.SameAs(board));
        Assert.That(Scene.FindAll<Part>(), Is.EqualTo([hand]));
    }
}
