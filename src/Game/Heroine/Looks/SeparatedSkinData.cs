using Newtonsoft.Json.Linq;

namespace Lumora.Heroine;

/// <summary>
/// A skin that is stored outside of Nola's skeleton: a file "name.skin.json" that holds one entry of a skeleton's "skins", with its pictures beside
/// it.
/// </summary>
public sealed class SeparatedSkinData : EngineObject
{
    private JObject _section = [];
    private Func<string, Sprite?> _findPicture = static _ => null;

    /// <summary>The skin's name in the skeleton, which is the id of its item.</summary>
    public string SkinName => (string?)_section["name"] ?? "";

    public static void AddLoader() => Resources.AddLoader(".skin.json", Read);

    public bool IsSkinExists(SkeletonAnimation skeleton) => skeleton.Skeleton.Data.FindSkin(SkinName) is not null;

    /// <summary>Adds the skin to the figure's skeleton data, for all figures that share them. A faulty skin throws and changes nothing.</summary>
    public void InjectSkin(SkeletonAnimation skeleton)
    {
        if (!IsSkinExists(skeleton))
            skeleton.Skeleton.Data.AddSkin(_section, _findPicture);
    }

    public void RemoveSkin(SkeletonAnimation skeleton)
    {
        if (skeleton.Skeleton.Data.FindSkin(SkinName) is { } skin)
            skeleton.Skeleton.Data.RemoveSkin(skin);
    }

    private static SeparatedSkinData Read(AssetFile file)
    {
        var (store, folder) = (file.Store, file.Address[..(file.Address.LastIndexOf('/') + 1)]);
        return new() { _section = file.Json, _findPicture = name => store.Load<Sprite>(folder + name) };
    }
}
