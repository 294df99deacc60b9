/*
 * Runs ContentCheck over the repository's content, where no fault may turn up, and over a small
 * folder of broken files, where an exact set of messages must. Both tests go through Faults, which
 * starts a game on the given folder, adds the loaders and joins the messages into one text. The
 * nested classes give the JSON of the small folder components, list items and settings to name.
 */
using System.Runtime.CompilerServices;

namespace Lumora.Tests;

public class ContentTests
{
    public sealed class Sign : Component
    {
        /// <summary>
        /// In the test this and _other both end up null, but only this one is reported, because it
        /// is not declared nullable.
        /// </summary>
        [Stored] private Sign _neighbour = null!;
        [Stored] private Sign? _other;
        [Stored] private List<Note> _notes = [];
        public int Count => _notes.Count + (_neighbour == _other ? 1 : 0);
    }

    public sealed class Note
    {
        /// <summary>
        /// Starts as a reference that names nothing, so a note without a picture is neither empty
        /// nor a broken reference.
        /// </summary>
        [Stored] private AssetReference _picture = new();
        [Stored] private AssetLabelReference? _kind;
        /// <summary>
        /// The first note of the test leaves this out, so it stays null and is reported as empty.
        /// </summary>
        [Stored] private string _text = null!;
        public string Text => _text + _picture + _kind;
    }

    /// <summary>
    /// Has no stored fields, so the _size in the test's file is bound to be unknown.
    /// </summary>
    public sealed class SignSettings : SettingsAsset;

    [Test]
    public void EveryTemplateAndSettingsAssetIsWhole()
    {
        var faults = Faults(Shipped());
        // The faults double as the failure message, so a failing run shows which files to mend.
        Assert.That(faults.Length == 0, faults);
    }

    /// <summary>
    /// Two files are sound and support the others: Lamp.template.json is what the pool's items
    /// name, and labels.txt makes the label Common known while Rare stays unknown.
    /// </summary>
    [Test]
    public void EachFaultIsNamedInOneList()
    {
        using var content = new ContentFolder(
            ("Street.template.json", """
                {
                  "components": [{ "type": "Sign", "_neighbour": "#Lamp", "_notes": [{ "_picture": "Pictures/None", "_kind": "Rare" }, { "_kind": "Common", "_text": "" }] }],
                  "children": [{ "name": "Lamp", "components": [{ "type": "Sgn" }] }, { "from": "Corner" }]
                }
                """),
            ("SignSettings.json", """{ "_size": 1 }"""),
            ("Loose.json", "{}"),
            ("labels.txt", "Common: Street\n"),
            ("Lamp.template.json", "{}"),
            ("ShopPool.json", """{ "Items": [{ "Key": "Slot", "SceneObject": "Lamp" }, { "Key": "Slot", "SceneObject": "Lamp" }] }"""),
            ("Dull.material.json", """{ "_properties": { "_Shine": "None" } }"""),
            ("Torn.template.json", "{\n"));

        // The order is free, but a missing or additional message fails the test. A number in
        // brackets is a line of the file: the children of Street stand on its third.
        Assert.That(Faults(content.Path).Split('\n'), Is.EquivalentTo([
            "Street.template.json(3): There is no component Sgn",
            "Street.template.json(3): There is no template Corner",
            "Street.template.json(2): There is no Sign #Lamp",
            "Street.template.json: Sign on Street, _neighbour is empty",
            "Street.template.json: Sign on Street, _notes, _picture names Pictures/None, which is not there or of another kind",
            "Street.template.json: Sign on Street, _notes, _kind names the label Rare, which no asset has",
            "Street.template.json: Sign on Street, _notes, _text is empty",
            "SignSettings.json(1): SignSettings has no stored field _size",
            "Dull.material.json: There is no texture None",
            "Loose.json: No class is called so, and no field mentions it",
            "ShopPool.json: An item with the same key has already been added. Key: Slot",
            "Torn.template.json(2): Error reading JObject from JsonReader. Path '', line 2, position 0.",
        ]));
    }

    /// <summary>
    /// The loaders are added before the check, which gets the loader of each file from
    /// AssetStore.Identify. The text is empty when there are no faults.
    /// </summary>
    private static string Faults(string content)
    {
        using var game = GameTest.Start(new() { Seed = 1, ContentFolders = [content] });
        Heroine.SeparatedSkinData.AddLoader();
        Story.DialogueProject.AddLoader();
        Story.Staging.AddLoader();
        return string.Join('\n', ContentCheck.Faults());
    }

    // The content as it lies in the repository, because the build packs its remote part into bundles.
    private static string Shipped([CallerFilePath] string here = "") => Path.GetFullPath(Path.Combine(here, "../../../content"));
}
