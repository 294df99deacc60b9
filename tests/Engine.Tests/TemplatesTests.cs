/*
 * Checks how JSON templates become objects: merging of one template into another, resolving of
 * references, removal, fault reports and waking of scene roots. Begin writes three templates that
 * lean on one another into a content folder and starts a game on that folder's options; tests add
 * further templates through the folder before they load them. The nested components give the
 * templates stored fields to fill, and the tests read the outcome from the loaded objects and from
 * the errors the game collected. Press counts its destructions in a static field, so Begin has to
 * reset it.
 */
using System.Numerics;
using Trying;

namespace Engine.Tests;

public class TemplatesTests
{
    /// <summary>
    /// Lets a stored list be typed by an interface: "#Ok" and "#Close" in the popup must resolve to
    /// whichever component on those objects implements it.
    /// </summary>
    public interface IPressed;

    public sealed class Label : Component, ISized
    {
        [Stored] private string _text = "";
        [Stored] private Vector2 _size;
        public string Text => _text;
        public Vector2 Size { get => _size; set => _size = value; }
    }

    /// <summary>
    /// The need for a Label must be met by the one the file describes. The popup's Ok lists Press
    /// before its labels, yet it may end up with two labels only, not with a third, blank one.
    /// </summary>
    [Needs(typeof(Label))]
    public sealed class Press : Component, IPressed
    {
        public static int Destroyed;
        protected override void OnDestroy() => Destroyed++;
    }

    public sealed class Screen : Component
    {
        /// <summary>
        /// These fields are filled from the references in the popup's text: a path after # is
        /// looked up among the template's own objects, while a path without # names another
        /// template.
        /// </summary>
        [Stored] private Label _title = null!;
        [Stored] private List<IPressed> _buttons = [];
        [Stored] private SceneObject _panel = null!;
        [Stored] private Label _row = null!;
        [Stored] private Label? _second;
        public (Label Title, List<IPressed> Buttons, SceneObject Panel, Label Row, Label? Second) All => (_title, _buttons, _panel, _row, _second);
    }

    /// <summary>
    /// The base that the popup builds on. Its frame size of 1 by 1, the title "?" and the title's
    /// depth of -0.05 are there to show which values get overwritten and which survive.
    /// </summary>
    private const string Panel = """
        {
          "components": [{ "type": "Label", "_text": "frame", "_size": [1, 1] }],
          "children": [
            { "name": "Title", "at": [0, 3, -0.05], "components": [{ "type": "Label", "_text": "?" }] },
            { "name": "Shine", "layer": "Tutorial" },
            { "name": "Close", "components": [{ "type": "Press" }] }
          ]
        }
        """;

    /// <summary>
    /// "#Close" points at an object that comes only from the base panel, so references must be
    /// resolved after the merge. "#Ok.second" picks a component by its id, because Ok carries two
    /// labels.
    /// </summary>
    private const string Popup = """
        {
          "layer": "Popup",
          "components": [{
            "type": "TemplatesTests.Screen", "_title": "#Panel/Title", "_buttons": ["#Ok", "#Close"], "_panel": "#Panel",
            "_row": "Rows/Row", "_second": "#Ok.second"
          }],
          "children": [
            {
              "name": "Panel", "from": "Toolkit/Panel", "size": [14, 20], "scale": 2,
              "children": [
                { "name": "Title", "at": [0, 4], "components": [{ "type": "Label", "_text": "Shop" }] },
                { "name": "Bow" }
              ]
            },
            {
              "name": "Ok", "turn": 90, "active": false,
              "components": [{ "type": "Press" }, { "type": "Label", "_text": "OK" }, { "type": "Label", "id": "second", "_text": "2" }]
            },
            { "from": "Rows/Row" }
          ]
        }
        """;

    private ContentFolder _content = null!;
    private TestGame _game = null!;

    [SetUp]
    public void Begin()
    {
        // The folder comes first because the game is built from its options.
        _content = new(("Toolkit/Panel.template.json", Panel), ("Popup.template.json", Popup), ("Rows/Row.template.json", """{ "layer": "MessageBox", "components": [{ "type": "Label" }] }"""));
        _game = new(_content.Options);
        Press.Destroyed = 0;
    }

    [TearDown]
    public void End()
    {
        _game.Dispose();
        _content.Dispose();
    }

    [Test]
    public void ATemplateTakesAnotherAndChangesOnlyWhatItWrites()
    {
        // Load returns the component on the template itself; the copy is what the test inspects,
        // hence "(Clone)" in the name.
        var screen = Resources.Load<Screen>("Popup")!.Object.Copy().Get<Screen>()!;
        var (title, buttons, panel, row, second) = screen.All;
        var ok = screen.Object.Children[1];

        Assert.That(_game.Errors, Is.Empty);
        Assert.That(screen.Name, Is.EqualTo("Popup(Clone)"));
        // The popup writes only x and y of the title's place, so the z of -0.05 still comes from
        // the base panel.
        Assert.That((title.Text, title.Transform.LocalPosition), Is.EqualTo(("Shop", new Vector3(0, 4, -0.05f))));
        Assert.That(title.Object.Parent, Is.SameAs(panel));
        // Children of the base keep their order and Title is merged into its namesake; Bow, which
        // the base lacks, goes to the end.
        Assert.That(panel.Children.Select(c => c.Name), Is.EqualTo(["Title", "Shine", "Close", "Bow"]));
        // The "size" written on the object lands in its Label, while the text stays that of the
        // base.
        Assert.That((panel.Get<Label>()!.Text, panel.Get<Label>()!.Size), Is.EqualTo(("frame", new Vector2(14, 20))));
        // A single number for scale applies to x and y and leaves z at 1.
        Assert.That(panel.Transform.LocalScale, Is.EqualTo(new Vector3(2, 2, 1)));
        // The popup's layer, 11, passes down to children that name none; Shine names its own and
        // keeps 17.
        Assert.That(panel.Children.Select(c => c.Layer), Is.EqualTo([11, 17, 11, 11]));
        // The last child has no name in the file and takes Row from the template it uses, along
        // with that template's layer, 13.
        Assert.That(screen.Object.Children.Select(c => (c.Name, c.Layer)), Is.EqualTo([("Panel", 11), ("Ok", 11), ("Row", 13)]));
        Assert.That(buttons, Is.EqualTo([ok.Get<Press>(), panel.Find("Close")!.Get<Press>()]));
        Assert.That((ok.ActiveSelf, (int)Math.Round(ok.Transform.LocalAngles.Z)), Is.EqualTo((false, 90)));
        Assert.That(ok.GetAll<Label>().Select(l => l.Text), Is.EqualTo(["OK", "2"]), "what a button needs is the label that the file describes");
        Assert.That(second, Is.SameAs(ok.GetAll<Label>()[1]));
        Assert.That(row, Is.SameAs(Resources.Load<Label>("Rows/Row")), "another template is shared, not copied");
        // Merging must not write into the base: loaded by itself, the panel still has its own
        // title.
        Assert.That(Resources.Load<SceneObject>("Toolkit/Panel")!.Find("Title")!.Get<Label>()!.Text, Is.EqualTo("?"));
    }

    [Test]
    public void WhatATemplateRemovesIsGoneWithoutBeingHeardOf()
    {
        _content.Write("Bare.template.json", """
            { "from": "Toolkit/Panel", "components": [{ "type": "Label", "remove": true }], "children": [{ "name": "Close", "remove": true }] }
            """);
        var bare = Resources.Load<SceneObject>("Bare")!;

        Assert.That(bare.Components, Is.Empty);
        Assert.That(bare.Children.Select(c => c.Name), Is.EqualTo(["Title", "Shine"]));
        // Close carries a Press in the base, so a count of zero shows that removal does not go
        // through OnDestroy.
        Assert.That(Press.Destroyed, Is.Zero);
    }

    /// <summary>
    /// The number in brackets is the line of the fault. The second text is broken over three lines,
    /// with _txt on the last, and so must report (3).
    /// </summary>
    [TestCase("""{ "components": [{ "type": "Labl" }] }""", "(1): There is no component Labl")]
    [TestCase("{\n\"components\": [{ \"type\": \"Label\",\n \"_txt\": \"\" }] }", "(3): Label has no stored field _txt")]
    [TestCase("""{ "components": [{ "type": "TemplatesTests.Screen", "_title": "#Nobody" }] }""", "There is no Label #Nobody")]
    [TestCase("""{ "components": [{ "type": "TemplatesTests.Screen", "_panel": "#A" }], "children": [{ "name": "A" }, { "name": "A" }] }""", "several objects are called A")]
    [TestCase("""{ "children": [{ "from": "Toolkit/Nothing" }] }""", "There is no template Toolkit/Nothing")]
    [TestCase("""{ "layer": "Cellar" }""", "no layer is called Cellar")]
    [TestCase("""{ "size": [1, 2] }""", "no component here has a size")]
    [TestCase("""{ "att": [1, 2] }""", "An object has no att")]
    public void AFaultIsNamedWithItsPlaceAndTheRestIsRead(string text, string fault)
    {
        _content.Write("Wrong.template.json", text);

        // A fault is logged and the object is still delivered; Single below also demands that one
        // mistake yields one message.
        Assert.That(Resources.Load<SceneObject>("Wrong") != null);
        Assert.That(_game.Errors.Single(), Does.StartWith("Wrong.template.json(").And.Contain(fault));
    }

    [Test]
    public void ATemplateThatTakesItselfIsRefused()
    {
        _content.Write("A.template.json", """{ "children": [{ "from": "B" }] }""");
        _content.Write("B.template.json", """{ "from": "A" }""");
        // A takes B as a child and B is built from A. Unlike the faults above this one throws, and
        // it names B, the file in which the circle closes.
        Assert.That(() => Resources.Load<SceneObject>("A"), Throws.TypeOf<ContentException>().With.Message.StartsWith("B.template.json(1)"));
    }

    [Test]
    public void TheRootsOfASceneKnowEachOtherWhenTheyWake()
    {
        _content.Write("Street.template.json", """
            { "children": [
              { "name": "A", "components": [{ "type": "Watcher", "_friend": "#B" }] },
              { "name": "B", "components": [{ "type": "Watcher", "_friend": "#A" }] }
            ] }
            """);
        var street = Scene.Load("Street")!;

        // Both references and both objects' active state must be in place before the first OnWake
        // runs: A wakes while looking at B, and B while looking at A.
        Assert.That(street.Roots.Select(r => r.Get<Watcher>()!.Seen), Is.EqualTo(["B in Street", "A in Street"]));
        Assert.That(Scene.All, Does.Not.Contain(null).And.Contain(street));
        Assert.That(Scene.Load("Nowhere"), Is.Null);
    }

    public sealed class Watcher : Component
    {
        [Stored] private Watcher _friend = null!;
        public string Seen = "";
        /// <summary>
        /// Records what is visible at the moment of waking; a friend that is not yet active would
        /// give "the dark".
        /// </summary>
        protected override void OnWake() => Seen = $"{_friend.Name} in {(_friend.Object.Active ? Object.Scene!.Name : "the dark")}";
    }
}
