using System.Text;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>A file that a loader turns into an asset, with what the loader needs for it.</summary>
public sealed class AssetFile
{
    internal readonly AssetLoader Loader;

    internal AssetFile(AssetStore store, AssetLoader loader, string address, Type type, byte[] bytes) =>
        (Store, Loader, Address, Type, Bytes) = (store, loader, address, type, bytes);

    /// <summary>The store that the assets mentioned in this file are loaded from.</summary>
    public AssetStore Store { get; }
    /// <summary>The path of the file without its ending, as other files mention it.</summary>
    public string Address { get; }
    /// <summary>The path of the file with its ending.</summary>
    public string Name => Address + Loader.Ending;
    /// <summary>The type that the caller asked for. It may be a base class or a subclass of what the loader makes.</summary>
    public Type Type { get; }
    public byte[] Bytes { get; }
    public string Text => TextOf(Bytes);
    /// <summary>The file parsed as a JSON object, which may hold comments. Throws a <see cref="ContentException"/> when it is not valid.</summary>
    public JObject Json => ParsedAhead.Take(Name, Bytes) ?? JsonText.Parse(Text, Name);

    /// <summary>Registers the object in the store before it is filled, so that files may mention each other in a circle.</summary>
    public void Keep(EngineObject asset) => Store.Keep(this, asset);

    /// <summary>Fills the stored fields of an object. A faulty value is reported with its line and leaves its field as it was.</summary>
    public void Fill(object target, JObject json) => new StoredReader(Name, Store.Load, Store.Report).Fill(target, json);

    internal static string TextOf(ReadOnlySpan<byte> bytes) =>
        Encoding.UTF8.GetString(bytes.StartsWith(Encoding.UTF8.Preamble) ? bytes[3..] : bytes);
}
