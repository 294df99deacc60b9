/*
 * Tests the recycler, which lends UI elements by their class instead of by a key. Templates come
 * from a JSON file or from Add; Get makes or reuses a copy, and Release puts it back to wait under
 * the recycler's root. Row records its hook calls and the lifetime token of its current use.
 * PrePool makes copies ahead over several frames.
 */
using System.Collections;
using System.Numerics;
using Engine;
using Trying;
using Velmoran.UI;

namespace Velmoran.Tests;

public class RecyclerTests
{
    public class Row : Element, ICreatable, IReceivable, IReleasable
    {
        public List<string> Told { get; } = [];
        public CancellationToken Use { get; private set; }

        public void OnCreate() => Told.Add("created");

        public void OnReceived()
        {
            Told.Add("received");
            // Kept so that OnReleased can check the token of this very use.
            Use = Alive;
        }

        /// <summary>
        /// Expects the token to be cancelled already while the object is still active, so clean-up
        /// runs before the row is switched off.
        /// </summary>
        public void OnReleased() => Told.Add(Object.Active && Use.IsCancellationRequested ? "released" : "released too late");
    }

    /// <summary>
    /// Derives from Row, so a lookup that accepted subclasses would confuse the two.
    /// </summary>
    public sealed class LongRow : Row;

    private TestGame _run = null!;
    private ContentFolder _content = null!;

    [SetUp]
    public void Begin()
    {
        // The position and scale differ from the neutral values, so it shows whether a row still
        // has its template's placement or was reset.
        _content = new(
            ("Trials/Row.template.json", """{ "at": [5, 6], "scale": 2, "components": [{ "type": "RecyclerTests.Row" }] }"""),
            ("Trials/LongRow.template.json", """{ "components": [{ "type": "LongRow" }] }"""),
            ("UI/Recycler.json", """{ "_recyclelables": [{ "Count": 3, "SceneObject": "Trials/Row" }] }"""));
        _run = new(_content.Options);
    }

    [TearDown]
    public void End()
    {
        _run.Dispose();
        _content.Dispose();
    }

    [Test]
    public void ALaterTemplateIsReadWhenItIsFirstAskedFor()
    {
        using var content = new ContentFolder(("UI/Recycler.json", """{ "_recyclelables": [{ "SceneObject": "Trials/Row" }], "_later": ["Trials/LongRow"] }"""));
        _run.Dispose();
        // The second folder is added to the first: the row templates still come from the old one,
        // the new Recycler.json from the last.
        _run = new(_content.Options with { ContentFolders = [.. _content.Options.ContentFolders, content.Options.ContentFolders[^1]] });
        Assert.That(Recycler.Get<Row>(), Is.Not.Null);
        // Only Row is in the table until LongRow is requested. That request reads the later
        // template, which leaves nothing for ReadOneOfLater.
        Assert.That(Recycler.Instance.Table, Has.Count.EqualTo(1));
        Assert.That(Recycler.Get<LongRow>(), Is.Not.Null);
        Assert.That(Recycler.Instance.ReadOneOfLater(), Is.False);
    }

    [Test]
    public void ARowIsLentAgainWithAFreshLife()
    {
        var row = Recycler.Get<Row>()!;
        // A row made on the spot still lies under the root at its template's place, (5, 6).
        Assert.That((row.Name, row.Parent?.Name, row.Position), Is.EqualTo(("Row [Recyclable]", "Recycler", new Vector3(5, 6, 0))));
        Assert.That(Recycler.Get<Row>(), Is.Not.SameAs(row));

        row.Parent = null;
        row.Transform.Opacity = 0;
        Recycler.Release(row);
        // While it waits, the row is inactive and its lifetime token stays cancelled; the next Get
        // must supply a live one.
        Assert.That((row.Object.Active, row.Alive.IsCancellationRequested), Is.EqualTo((false, true)));
        Recycler.Release(row);
        Assert.That(_run.Log[^1], Is.EqualTo(new LogEntry(LogLevel.Warning, $"[Recycler] {row} is already released", null, row)));

        Assert.That(Recycler.Get<Row>(), Is.SameAs(row));
        Assert.That(Recycler.Get<Row>(), Is.Not.SameAs(row), "given back twice, it still belongs to one");
        // A reused row loses its template's placement: scale 1 instead of 2, and (1000, 1000, 0)
        // instead of (5, 6, 0).
        Assert.That((row.Object.Active, row.Parent, row.Scale, row.Transform.Opacity, row.Position, row.Alive.IsCancellationRequested), Is.EqualTo((true, (Transform?)null, Vector3.One, 1f, new Vector3(1000, 1000, 0), false)));
        Assert.That(row.Told, Is.EqualTo(["created", "received", "released", "received"]));
    }

    [Test]
    public void ARowThatWasDestroyedWhileItWaitedIsNotLent()
    {
        var row = Recycler.Get<Row>()!;
        Recycler.Release(row);
        row.Object.Destroy();
        Assert.That(Recycler.Get<Row>(), Is.Not.Null.And.Not.SameAs(row));
        // Releasing a destroyed row is allowed and logs no error.
        Recycler.Release(row);
        Assert.That(_run.Errors, Is.Empty);
    }

    [Test]
    public void OnlyTheExactClassIsFound()
    {
        Recycler.Add(Resources.Load<SceneObject>("Trials/LongRow")!, typeof(LongRow));
        // The count of 2 is created plus received. Element is a base of LongRow, but only the
        // exact class is looked up, so it gives null and an error.
        Assert.That((Recycler.Get<LongRow>()?.Told.Count, Recycler.Get<Element>()), Is.EqualTo((2, (Element?)null)));
        Assert.That(_run.Errors, Is.EqualTo(["[Recycler] Hasn't template with type of Velmoran.UI.Element"]));
    }

    [Test]
    public void CopiesAreMadeInAdvanceOneAFrame()
    {
        var done = 0L;
        var runner = new SceneObject("Runner").Add<Element>();
        IEnumerator routine = Recycler.PrePool(() => done = Clock.Frame);
        var start = Clock.Frame;
        runner.StartRoutine(routine);
        _run.Step(5);
        // Three copies at one a frame make the callback run three frames after the start; the five
        // steps leave room to spare.
        Assert.That((done - start, Recycler.Instance.Root.Object.Children.Count), Is.EqualTo((3, 3)));
        // Once everything is prepared, another call finishes without a frame and only logs.
        Recycler.PrePool().GetAwaiter().GetResult();
        Assert.That(_run.Log[^1].Text, Is.EqualTo("[Recycler] Not necessary many call, current state is Initialized"));
        Assert.That(Recycler.Get<Row>()!.Told, Is.EqualTo(["created", "received"]));
        // Three rows were prepared, and the one just lent has left the root.
        Assert.That(Recycler.Instance.Root.Object.Children, Has.Count.EqualTo(2));
    }
}
