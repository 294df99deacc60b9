using System.Numerics;
using Engine;
using Trying;

public class ObjectsTests
{
    private sealed class Part : Component
    {
        public static readonly List<string> Heard = [];
        [Stored] private Part? _friend;
        public Part? Friend { get => _friend; set => _friend = value; }

        protected override void OnWake() => Heard.Add($"wake {Name}");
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
        template.Add<Part>().Friend = child.Add<Part>();

        var copy = template.Copy();

        Assert.That(Part.Heard, Is.EqualTo(["wake A(Clone)", "wake B", "enable A(Clone)", "enable B"]));
        Assert.That(copy.Get<Part>()!.Friend!.Object, Is.SameAs(copy.Children[0]));
        _game.Step();
        Assert.That(Part.Heard.TakeLast(4), Is.EqualTo(["start A(Clone)", "update A(Clone)", "start B", "update B"]));
    }

    [Test]
    public void ADestroyedObjectReadsAsNullAndEndsItsFlows()
    {
        var part = new SceneObject("A").Add<Part>();
        var (o, alive) = (part.Object, part.Alive);
        var readNull = false;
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
        Assert.That(child.Transform.LocalAngles.Z, Is.EqualTo(270).Within(1e-3));

        parent.Transform.LocalScale = Vector3.Zero;
        child.Transform.Position = new(9, 9, 9);
        Assert.That(float.IsFinite(child.Transform.LocalPosition.Length()));
    }
}
