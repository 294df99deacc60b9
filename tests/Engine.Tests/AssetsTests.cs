/*
 * Checks how settings assets are read from JSON files and overwritten from text. Begin writes two
 * files that mention each other and starts a game on them, and each test loads the first through
 * Resources. One test follows every kind of stored value into the object, one overwrites the
 * object in place and copies it by writing and reading, and one feeds wrong texts and compares the
 * written form before and after. Shelf and its nested types exist to give the reader one field of
 * each shape.
 */
using System.Numerics;
using Trying;

namespace Engine.Tests;

public class AssetsTests
{
    /// <summary>
    /// Being abstract, it can only be read from an entry whose $type names a derived class. The
    /// private _amount belongs to this base, yet a TokenPrize entry sets it too.
    /// </summary>
    public abstract class Prize
    {
        [Stored] private int _amount = 1;
        public int Amount => _amount;
    }

    public sealed class CoinPrize : Prize;

    public sealed class TokenPrize : Prize
    {
        [Stored] private string _token = "";
        public string Token => _token;
    }

    /// <summary>
    /// A plain class whose public fields are read without a Stored attribute, unlike the private
    /// ones of the other types.
    /// </summary>
    public sealed class Place
    {
        public string Title = "";
        public Vector2 At;
        public TimeSpan Rest;
    }

    public sealed class Shelf : SettingsAsset
    {
        /// <summary>
        /// The file's list takes the place of this initial entry and is not added to it, as the
        /// test expects exactly a and b.
        /// </summary>
        [Stored] private List<string> _strings = ["shipped"];
        [Stored] private List<Prize> _prizes = [];
        [Stored] private Place _place = new();
        [Stored] private Dictionary<DayOfWeek, int> _days = [];
        /// <summary>
        /// Loading fills this field from the file, while Json.Overwrite leaves it as it was.
        /// </summary>
        [Stored, KeepOnOverwrite] private Color _tint;
        [Stored] private Shelf? _next;
        [Stored] private Curve _rise = new();
        [Stored] private Gradient _sky = new();
        /// <summary>
        /// A delegate, so the file can only give it by name, here InQuad.
        /// </summary>
        [Stored] private Ease _way = Eases.Linear;
        public (float, Color, float) At(float t) => (_rise.Evaluate(t), _sky.Evaluate(t), _way(t));
        /// <summary>
        /// The attribute goes to the backing field, so the file may use that field's generated
        /// name. The overwrite test shows that plain Length is understood as well.
        /// </summary>
        [field: Stored] public int Length { get; private set; } = 1;

        public (List<string> Strings, List<Prize> Prizes, Place Place, Dictionary<DayOfWeek, int> Days, Color Tint, Shelf? Next) All =>
            (_strings, _prizes, _place, _days, _tint, _next);
        /// <summary>
        /// Public fields are stored by default, so without the attribute this counter would end up
        /// in the written text and spoil the comparison of copies.
        /// </summary>
        [NotStored] public int Reads;
        protected internal override void OnRead() => Reads++;
    }

    /// <summary>
    /// The root has no $type, so the class comes from the type asked for in Load. The prizes show a
    /// short and a nested class name, and the days a key given by name and one by number.
    /// </summary>
    private const string ShelfFile = """
        {
          // Comments are welcome.
          "_strings": ["a", "b"],
          "_prizes": [{ "$type": "TokenPrize", "_token": "Rose", "_amount": 5 }, { "$type": "AssetsTests.CoinPrize" }],
          "_place": { "Title": "Home", "At": [1, 2.5], "Rest": "00:01:30" },
          "_days": { "_dictionary": [{ "Key": "Monday", "Value": 1 }, { "Key": 2, "Value": 4 }] },
          "_tint": "#FF0000",
          "_next": "Shelves/Second",
          "_rise": [[0, 0, 0, 2], [1, 2, 2]],
          "_sky": [[0, "#000000"], [1, "#FFFFFF"]],
          "_way": "InQuad",
          "<Length>k__BackingField": 7
        }
        """;

    private ContentFolder _content = null!;
    private TestGame _game = null!;

    [SetUp]
    public void Begin()
    {
        // The files must exist before the game starts, because the game is built on the folder's
        // options.
        _content = new(("Shelves/First.json", ShelfFile), ("Shelves/Second.json", """{ "$type": "Shelf", "_next": "Shelves/First" }"""));
        _game = new(_content.Options);
    }

    [TearDown]
    public void End()
    {
        // The game goes first, since it reads from the folder that is deleted next.
        _game.Dispose();
        _content.Dispose();
    }

    [Test]
    public void ASettingsAssetIsReadOnceWithEverythingItMentions()
    {
        var shelf = Resources.Load<Shelf>("Shelves/First")!;

        Assert.That(shelf.Name, Is.EqualTo("First"));
        Assert.That(shelf.All.Strings, Is.EqualTo(["a", "b"]));
        Assert.That(shelf.All.Prizes[0], Is.InstanceOf<TokenPrize>().With.Property("Token").EqualTo("Rose").And.Property("Amount").EqualTo(5));
        Assert.That(shelf.All.Prizes[1], Is.InstanceOf<CoinPrize>());
        Assert.That((shelf.All.Place.At, shelf.All.Place.Rest), Is.EqualTo((new Vector2(1, 2.5f), TimeSpan.FromSeconds(90))));
        // Key 2 is read as the enum's number, and DayOfWeek counts from Sunday as 0, which makes
        // it Tuesday.
        Assert.That(shelf.All.Days, Is.EqualTo(new Dictionary<DayOfWeek, int> { [DayOfWeek.Monday] = 1, [DayOfWeek.Tuesday] = 4 }));
        // First names Second and Second names First, so the reader must hand out the object it is
        // still filling instead of reading the file again.
        Assert.That(shelf.All.Next!.All.Next, Is.SameAs(shelf), "files may mention each other");
        Assert.That(shelf.Length, Is.EqualTo(7));
        // Both slopes of the curve are 2 and it climbs from 0 to 2, so it is a straight line with
        // 1 at the middle. Black to white gives half grey, and InQuad gives 0.5 * 0.5 = 0.25.
        Assert.That(shelf.At(0.5f), Is.EqualTo((1, new Color(0.5f, 0.5f, 0.5f), 0.25f)));
        Assert.That(Resources.Load<SettingsAsset>("Shelves/First"), Is.SameAs(shelf));
        // Forgetting only drops the asset from what Load finds again: the next Load builds a new
        // object, and the old one stays usable.
        Resources.Forget("Shelves/First");
        Assert.That(Resources.Load<Shelf>("Shelves/First"), Is.Not.SameAs(shelf).And.Not.Null);
        Assert.That(shelf.IsDestroyed, Is.False, "whoever holds it goes on");
        // A wrong type and a path that climbs out of the folder both give null, and neither is
        // reported as an error.
        Assert.That(Resources.Load<Layers>("Shelves/Second"), Is.Null);
        Assert.That(Resources.Load<Shelf>("../Resources/Shelves/First"), Is.Null);
        Assert.That(_game.Errors, Is.Empty);
    }

    [Test]
    public void AnOverwriteChangesWhatItNamesInPlace()
    {
        var shelf = Resources.Load<Shelf>("Shelves/First")!;
        // Taken before the overwrite, so that the later checks can tell the same object from an
        // equal one.
        var (strings, prizes, place, _, tint, next) = shelf.All;

        // A nested object is merged, so Place keeps its At, and the unknown name _later is passed
        // over. Fields the text leaves out stay untouched.
        Json.Overwrite(shelf, """{ "_place": { "Title": "Away" }, "_strings": ["c"], "_tint": "#00FF00", "_later": 1, "Length": 8 }""");
        Json.Overwrite(shelf, "");
        Json.Overwrite(shelf, null);

        Assert.That(shelf.All.Strings, Is.EqualTo(["c"]));
        Assert.That(shelf.All.Prizes, Is.SameAs(prizes));
        Assert.That(shelf.All.Place, Is.SameAs(place));
        Assert.That((place.Title, place.At), Is.EqualTo(("Away", new Vector2(1, 2.5f))));
        // One load and three overwrites leave Reads at 2, so an empty or null text does not count
        // as a read.
        Assert.That((shelf.All.Tint, shelf.Length, shelf.Reads), Is.EqualTo((tint, 8, 2)));

        var copy = new Shelf();
        Json.Overwrite(copy, Json.Write(shelf));
        // The copy's tint is kept from the overwrite and stays at its default of all zeros, the
        // one place where the two texts may differ.
        Assert.That(Json.Write(copy), Is.EqualTo(Json.Write(shelf).Replace("#FF0000FF", "#00000000")));
        Assert.That(copy.All.Next, Is.SameAs(next));
    }

    /// <summary>
    /// Most texts start with a valid _strings, so a reader that applied values as it went would
    /// already have changed the shelf when it reached the mistake.
    /// </summary>
    [TestCase("""{ "_strings": ["c"], "_place": { "At": [1] } }""", "2 numbers")]
    [TestCase("""{ "_strings": ["c"], "_prizes": [{ "$type": "Shelf" }] }""", "no such class called Shelf")]
    [TestCase("""{ "_strings": ["c"], "_prizes": [{ "$type": "System.Object" }] }""", "no such class")]
    [TestCase("""{ "_strings": ["c"], "_prizes": [{ "$type": "CoinPrize", "_amount": 1.5 }] }""", "whole number")]
    [TestCase("""{ "_strings": ["c"], "_days": { "Someday": 1 } }""", "Someday")]
    [TestCase("""{ "_strings": null }""", "may not be empty")]
    [TestCase("""{ "_strings": ["c", null] }""", "empty entry")]
    [TestCase("""{ "_strings": ["c"] """, "(1)")]
    [TestCase("[]", "(1)")]
    public void ATextThatIsWrongAnywhereChangesNothing(string text, string reason)
    {
        var shelf = Resources.Load<Shelf>("Shelves/First")!;
        var before = Json.Write(shelf);

        Assert.That(() => Json.Overwrite(shelf, text), Throws.TypeOf<ContentException>().With.Message.Contains(reason));
        Assert.That(Json.Write(shelf), Is.EqualTo(before));
    }
}
