/*
 * Runs random actions on a few scene objects and lets the parts on them run more such actions from
 * inside their own callbacks. Step picks two objects and one action; a part that hears a callback
 * writes it into its Life and calls Meddle, which may call Step again, up to four deep. The lists
 * keep destroyed objects and parts, so later steps can hit them and the closing checks cover their
 * lives too.
 */
using System.Text.RegularExpressions;
using Trying;

namespace Engine.Tests;

/// <summary>Lets objects switch, move, copy and destroy each other from inside their own steps, as views and pools do.</summary>
public partial class RestlessObjectsTests
{
    private sealed class Part : Component
    {
        public static Action Meddle = static () => { };
        private string _life = "";

        public string Life => _life;

        protected override void OnWake() => Hear("wake ");
        protected override void OnEnable() => Hear("on ");
        protected override void OnDisable() => Hear("off ");
        protected override void OnDestroy() => Hear("end ");
        protected override void OnUpdate() => Meddle();

        private void Hear(string step)
        {
            _life += step;
            Meddle();
        }
    }

    private readonly List<SceneObject> _objects = [];
    private readonly List<Part> _parts = [];
    private int _depth;

    [Test]
    public void EachHearsItsStepsInOrderWhateverTheOthersDo([Range(1, 20)] int seed)
    {
        for (var round = 0; round < 10; round++)
        {
            // Gives each of the 200 rounds a seed of its own, from 10 to 209.
            using var game = new TestGame(new() { Seed = seed * 10 + round });
            (_depth, Part.Meddle) = (0, Meddle);
            _objects.Clear();
            _parts.Clear();
            for (var i = 0; i < 4; i++)
                Add(new("Root"));
            for (var i = 0; i < 60; i++)
            {
                Step();
                if (i % 5 == 0)
                    game.Step();
            }

            Assert.That(game.Errors, Is.Empty);
            foreach (var part in _parts)
            {
                Assert.That(WholeLife().IsMatch(part.Life), part.Life);
                // The equality works both ways: a life like "wake on off on " needs a living,
                // enabled part on an active object, and such a part must have heard "on " last.
                Assert.That(part.Life.EndsWith("on "), Is.EqualTo(!part.IsDestroyed && part.Enabled && part.Object.Active), part.Life);
                Assert.That(part.Life.EndsWith("end "), Is.EqualTo(part.IsDestroyed), part.Life);
            }
        }
    }

    private void Meddle()
    {
        // One call in three goes on, and the limit of depth ends chains of callbacks that set off
        // callbacks.
        if (_depth > 3 || Chance.Range(0, 3) > 0)
            return;
        _depth++;
        Step();
        _depth--;
    }

    private void Step()
    {
        var (o, other) = (Any(), Any());
        switch (Chance.Range(0, 10))
        {
            case 0:
                o.SetActive(false);
                break;
            case 1 or 2:
                o.SetActive(true);
                break;
            case 3:
                o.Destroy();
                break;
            case 4:
                o.Get<Part>()?.Destroy();
                break;
            case 5 when o.Get<Part>() is { } part:
                part.Enabled = !part.Enabled;
                break;
            // A case whose condition fails matches nothing, so that step does nothing.
            case 6 when _objects.Count < 100:
                Add(new("New", other, Chance.Range(0, 4) > 0));
                break;
            case 7 when _objects.Count < 100 && o:
                Add(o.Copy(other));
                break;
            // A part that has heard of its end goes with its tree, so that is not moved any more.
            case 8 when !IsBelow(other, o) && !o.AllBelow<Part>().Exists(static p => p.Life.EndsWith("end ")):
                o.SetParent(other);
                break;
            case 9:
                o.SiblingIndex = 0;
                break;
        }
    }

    private SceneObject Any() => _objects[Chance.Range(0, _objects.Count)];

    private void Add(SceneObject o)
    {
        // Listed before the part is added, so steps taken from inside its callbacks can already
        // pick the object.
        _objects.Add(o);
        o.Add<Part>();
        _parts.AddRange(o.AllBelow<Part>());
    }

    /// <summary>
    /// Climbs the parents and counts an object as below itself, which keeps SetParent from closing
    /// a ring.
    /// </summary>
    private static bool IsBelow(SceneObject? o, SceneObject other) => o is not null && (ReferenceEquals(o, other) || IsBelow(o.Parent, other));

    /// <summary>
    /// Allows an empty life, and "end " alone for a part destroyed before it woke. Otherwise on and
    /// off alternate after wake, and end needs an off before it: "wake on end " does not match.
    /// </summary>
    [GeneratedRegex("^(wake (on off )*(on )?)?$|^(wake (on off )*)?end $")]
    private static partial Regex WholeLife();
}
