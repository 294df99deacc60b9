using Engine;
using Newtonsoft.Json.Linq;

namespace Velmoran;

public sealed class SkeletonTrimData;

/// <summary>Trim data for figures, read from its JSON text when first asked for.</summary>
public sealed class SkeletonTrimDataAsset : SettingsAsset
{
    public sealed class BoneTrimData
    {
        public string ParentName = "";
        public BoneData? BoneData;
    }

    public Sprite[] atlasAssets = [];
    public string trimJson = "";

    private SkeletonTrimData? _data;

    public SkeletonTrimData Data
    {
        get
        {
            if (_data is null)
                Initialize();
            return _data!;
        }
    }

    /// <summary>Reads the JSON text. Throws when it is not valid.</summary>
    public void Initialize()
    {
        _data = new();
        if (trimJson.Length > 0)
            JToken.Parse(trimJson);
    }
}
