/*
 * Checks settings objects that exist once in a run, how JSON text is laid over them, and the list
 * and dictionary classes that can be stored in them. The dictionary keeps its entries as a list in
 * the text, so a key can occur twice there, and several tests deal with what follows from that.
 */
namespace Lumora.Tests;

public class ConfigAssetTests : GameTest
{
    /// <summary>
    /// Has no shipped settings, so asking for its instance creates one from the defaults below.
    /// </summary>
    private sealed class UnshippedConfig : JsonSingletonConfigAsset<UnshippedConfig>
    {
        [Stored] private int _kept = 1;
        [Stored] private int _changed = 2;
        [Stored] private SerializedDictionary<string, int> _prices = [];
        public (int, int) Numbers => (_kept, _changed);
        public SerializedDictionary<string, int> Prices => _prices;
    }

    [Test]
    public void ShippedSettingsAreTheSameObjectForTheRun()
    {
        Assert.That(TipsConfig.GetTipKey(), Does.StartWith("Tips/"));
        Assert.That(TipsConfig.Instance, Is.SameAs(TipsConfig.Instance));
        Assert.That(Run.Errors, Is.Empty);
    }

    [Test]
    public void MissingSettingsGetDefaultsAndOneLine()
    {
        Assert.That(UnshippedConfig.Instance, Is.SameAs(UnshippedConfig.Instance));
        // Instance was read twice, but the creation is reported once.
        Assert.That(Run.Errors, Is.EqualTo(["Created new UnshippedConfig"]));
    }

    [Test]
    public void ATextOverwritesOnlyWhatItNames()
    {
        var config = UnshippedConfig.Instance;
        // The key "a" comes twice: its first value, 1, counts and the collision is flagged. The
        // number that is not named keeps its default.
        config.FromJson("""{ "_changed": 5, "_prices": { "_dictionary": [{ "Key": "a", "Value": 1 }, { "Key": "b", "Value": 2 }, { "Key": "a", "Value": 3 }] } }""");
        Assert.That(config.Numbers, Is.EqualTo((1, 5)));
        Assert.That(config.Prices, Is.EqualTo(new Dictionary<string, int> { ["a"] = 1, ["b"] = 2 }));
        Assert.That(config.Prices.HasKeyCollision);

        // "much" is no number, so the whole text is refused: even _kept, which comes before it and
        // is valid, stays at 1.
        Assert.That(() => config.FromJson("""{ "_kept": 9, "_prices": { "_dictionary": [{ "Key": "a", "Value": "much" }] } }"""), Throws.Exception);
        Assert.That(config.Numbers, Is.EqualTo((1, 5)));
        Assert.That(config.Prices["b"], Is.EqualTo(2));
        config.FromJson("");
        Assert.That(config.Numbers, Is.EqualTo((1, 5)));
    }

    [Test]
    public void AListOfItsOwnClassIsWrittenAndRead()
    {
        var copy = new SerializedList<int> { 9 };
        // The 9 already in the list must be replaced, not added to.
        Json.Overwrite(copy, Json.Write(new SerializedList<int> { 1, 2 }));
        Assert.That(copy, Is.EqualTo([1, 2]));
    }

    [Test]
    public void RemovingShiftsTheEntriesBehindIt()
    {
        SerializedDictionary<string, int> map = new() { ["x"] = 1, ["y"] = 2, ["z"] = 3 };
        // Entries y and z move from places 1 and 2 to 0 and 1. A place remembered from before
        // would make the next write to y land on z.
        map.Remove("x");
        map["y"] = 20;
        map.Remove("z");
        map["w"] = 4;
        map["w"] = 40;
        Assert.That(map, Is.EqualTo(new Dictionary<string, int> { ["y"] = 20, ["w"] = 40 }));
    }

    [Test]
    public void TheFirstEntryOfAKeyCountsUntilItIsRemoved()
    {
        var map = new SerializedDictionary<string, int>();
        Json.Overwrite(map, """{ "_dictionary": [{ "Key": "a", "Value": 1 }, { "Key": "b", "Value": 2 }, { "Key": "a", "Value": 3 }] }""");
        map["a"] = 10;
        Assert.That(map, Is.EqualTo(new Dictionary<string, int> { ["a"] = 10, ["b"] = 2 }));
        // Only the first entry of "a" goes. The second is still in the list, and reading the list
        // again brings its 3 to light.
        map.Remove("a");
        map.OnAfterDeserialize();
        Assert.That(map["a"], Is.EqualTo(3));
    }
}
