/*
 * Gathers faults as lines of text from what is logged while assets load, from exceptions of the
 * readers, and from a walk through the stored fields of the loaded assets. Faults lists the files
 * of the shipped store and of the Remote folders, loads them once to learn which can be read, and
 * then sends each readable asset through Walk and FindDoubleKeys. Files that yield no asset go to
 * CheckSdkFile or are reported as unread. A game must be running, because the folders come from
 * its options. The checks share one list, which is sorted at the end.
 */
using System.Collections;
using Lumora.Online;
using Newtonsoft.Json;

namespace Lumora.Tests;

/// <summary>Loads everything below the content folders of the running game and lists what is wrong: what the files' readers report, fields that may
/// not stay empty, references to assets that are not there, keys that are listed twice, and files that nothing reads.</summary>
public static class ContentCheck
{
    // These files have no class: they are read by the name of their language.
    private const string Texts = "Texts/";

    public static IReadOnlyList<string> Faults()
    {
        var faults = new List<string>();
        // Subscribed before the first load, so that messages logged while loading enter the list,
        // and removed after the last, so that later messages do not.
        Log.Written += Hear;
        var remote = new AssetStore([.. Game.Current.Options.ContentFolders.Select(f => new AssetFolder(Path.Combine(f, "Remote")))], Resources.Store);
        var files = Resources.List().Select(name => (Store: Resources.Store, Name: name)).Concat(remote.Names.Select(name => (Store: remote, Name: name))).ToArray();
        foreach (var twice in files.GroupBy(f => f.Name).Where(g => g.Count() > 1))
            faults.Add($"{twice.Key}: It ships with the program and lies in a bundle too");

        // A lookup gives an empty group for an unknown address, so a reference to nothing makes
        // Leads false instead of throwing.
        var byAddress = files.ToLookup(f => AssetStore.Identify(f.Name)?.Address);
        // A label is what stands before the first colon of a line: "Common: Street" gives
        // "Common".
        var labels = files.Where(f => Path.GetFileName(f.Name) == ContentPacker.LabelFile)
            .SelectMany(f => AssetFile.TextOf(f.Store.Read(f.Name)).Split('\n')).Select(line => line.Split(':')[0].Trim()).ToHashSet();
        // Several files may share an address, so one whose asset the reference accepts is enough.
        bool Leads(AssetReference reference) => byAddress[reference.Id].Any(f => reference.ValidateAsset(Load(f.Store, f.Name)));

        // All files are loaded twice, because some settings get their class from the file that mentions them.
        var readable = files.Where(f => TryLoad(f.Store, f.Name)).ToArray();
        // ToArray has finished the first pass over all files by now. A lazy query would load each
        // file twice in a row, before the files after it had been seen.
        foreach (var (store, name) in readable)
            if (Load(store, name) is { } asset)
            {
                Walk(asset, name, Leads, labels, faults);
                FindDoubleKeys(asset, name, faults);
            }
            else if (name.StartsWith("Pellkit/") && name.EndsWith(".json"))
                CheckSdkFile(name, faults);
            else if (AssetStore.Identify(name) is not null && !name.StartsWith(Texts))
                faults.Add($"{name}: No class is called so, and no field mentions it");
        Log.Written -= Hear;
        // Loading a file twice can log the same message twice, hence Distinct. Ordinal order does
        // not depend on the culture.
        return [.. faults.Distinct().Order(StringComparer.Ordinal)];

        void Hear(LogEntry entry) => faults.Add(entry.Text);

        // Also returns true when Load gives null, so files without an asset stay in the second
        // pass and reach its other branches. A file that throws is reported here and left out of
        // that pass.
        bool TryLoad(AssetStore store, string name)
        {
            try
            {
                Load(store, name);
                return true;
            }
            catch (ContentException e)
            {
                faults.Add(e.Message);
                return false;
            }
        }
    }

    // The publisher's SDK reads its files in formats of its own.
    private static void CheckSdkFile(string name, List<string> faults)
    {
        var text = Resources.ReadText(name) ?? "";
        try
        {
            if (name == RemoteConfigFile.Shipped)
            {
                var config = RemoteConfig.Parse(text);
                // The result is dropped. This second reading serves to throw a JsonException,
                // caught below, when the text has a member that RemoteConfig lacks.
                JsonConvert.DeserializeObject<RemoteConfig>(text, new JsonSerializerSettings { MissingMemberHandling = MissingMemberHandling.Error });
                // Comparing with true also covers a missing list of groups: then each place is
                // lost. Without places there is nothing to report.
                var lost = config.AdsPlaces?.Where(place => config.AdsGroups?.Any(group => group.Group == place.Group) != true) ?? [];
                faults.AddRange(lost.Select(place => $"{name}: There is no group {place.Group}"));
            }
            else if (name != PKLanguageLocalization.ShippedPath(PKLanguageLocalization.Parse(text).Language))
            {
                // The path is worked out from the language named inside the file, so a table lying
                // under another language's name ends up here.
                faults.Add($"{name}: It is neither the remote configuration nor the table of the language that it names");
            }
        }
        catch (JsonException e)
        {
            faults.Add($"{name}: {e.Message}");
        }
    }

    /// <summary>
    /// Lets the assets build their dictionaries and turns the ArgumentException for a repeated key
    /// into a fault. The first exception ends the attempt, so an asset gets at most one line here.
    /// </summary>
    private static void FindDoubleKeys(EngineObject asset, string file, List<string> faults)
    {
        try
        {
            (asset as PoolConfigAsset)?.InitPool();
            _ = (asset as Recycler)?.Table;
            _ = (asset as AddressableRecycler)?.Table;
            (asset as ViewConfigTable)?.Views.ToDictionary(static v => v.Name);
        }
        catch (ArgumentException e)
        {
            faults.Add($"{file}: {e.Message}");
        }
    }

    /// <summary>
    /// Gives null without asking the store when the name has no address and loader. Faults calls
    /// Identify again to tell this from a store that returned nothing.
    /// </summary>
    private static EngineObject? Load(AssetStore store, string name) =>
        AssetStore.Identify(name) is var (address, loader) ? store.Load(address, loader.Type) : null;

    private static void Walk(EngineObject asset, string file, Func<AssetReference, bool> leads, HashSet<string> labels, List<string> faults)
    {
        if (asset is SceneObject template)
            foreach (var component in template.AllBelow<Component>())
                WalkFields(component, $"{component.GetType().Name} on {component.Name}");
        else
            WalkFields(asset, asset.GetType().Name);

        void WalkFields(object o, string path)
        {
            // The path grows with each level, as in "Sign on Street, _notes, _picture".
            foreach (var field in StoredFields.Of(o.GetType()).All)
                WalkValue(field.Info.GetValue(o), $"{path}, {field.Name}", field);
        }

        // The field is null for the items of a collection, so an item that is null is not reported
        // as empty.
        void WalkValue(object? value, string path, StoredField? field)
        {
            switch (value)
            {
                case null when field is { MayBeEmpty: false }:
                    faults.Add($"{file}: {path} is empty");
                    break;
                case AssetReference { IsValid: true } reference when !leads(reference):
                    faults.Add($"{file}: {path} names {reference.Id}, which is not there or of another kind");
                    break;
                case AssetLabelReference { Label.Length: > 0 } reference when !labels.Contains(reference.Label):
                    faults.Add($"{file}: {path} names the label {reference}, which no asset has");
                    break;
                // Other assets and components are not entered. Two components that refer to each
                // other would otherwise be walked without end.
                case null or string or EngineObject:
                    break;
                // Only a collection without stored fields of its own is walked by its items; one
                // that has some is treated like any other object below. Items keep the path of
                // their collection, without an index.
                case IEnumerable items when StoredFields.Of(value.GetType()).All.Length == 0:
                    foreach (var item in items)
                        WalkValue(item, path, null);
                    break;
                default:
                    WalkFields(value, path);
                    break;
            }
        }
    }
}
