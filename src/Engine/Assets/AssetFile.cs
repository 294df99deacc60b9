using System.Text;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>One file on its way to becoming an object, with what its loader needs.</summary>
public sealed class AssetFile
{
    internal readonly AssetLoader Loader;

    internal AssetFile(AssetStore store, AssetLoader loader, string address, Type type, byte[] bytes) =>
        (Store, Loader, Address, Type, Bytes) = (store, loader, address, type, bytes);

    /// <summary>Where other assets that this one mentions are loaded from.</summary>
    public AssetStore Store { get; }
    /// <summary>The path without ending.</summary>
    public string Address { get; }
    /// <summary>The path with ending, for messages.</summary>
    public string Name => Address + Loader.Ending;
    /// <summary>What was asked for: the loader's class, or one above or below it.</summary>
    public Type Type { get; }
    public byte[] Bytes { get; }
    public string Text => TextOf(Bytes);
    /// <summary>Comments are allowed. Throws with the line when it is none.</summary>
    public JObject Json => ParsedAhead.Take(Name, Bytes) ?? JsonText.Parse(Text, Name);

    /// <summary>
    /// Makes the object findable before it is filled, so that files may mention each other in a circle.
    /// </summary>
    public void Keep(EngineObject asset) => Store.Keep(this, asset);

    /// <summary>Fills the stored fields of any object. Faults are reported with their lines and leave the field as it was.</summary>
    public void Fill(object target, JObject json) => new StoredReader(Name, Store.Load, Store.Report).Fill(target, json);

    internal static string TextOf(ReadOnlySpan<byte> bytes) =>
        Encoding.UTF8.GetString(bytes.StartsWith(Encoding.UTF8.Preamble) ? bytes[3..] : bytes);
}
