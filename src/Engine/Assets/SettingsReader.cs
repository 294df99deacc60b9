namespace Engine;

internal static class SettingsReader
{
    public static EngineObject? Read(AssetFile file)
    {
        var json = file.Json;
        if (ClassOf(file, (string?)json[StoredReader.ClassMember]) is not { } type)
            return null;
        var asset = (SettingsAsset)StoredFields.Of(type).Create();
        file.Keep(asset);
        file.Fill(asset, json);
        asset.OnRead();
        return asset;
    }

    // The file can name its class in "$type", or its own name can be that of a class. Otherwise the requested type is taken.
    private static Type? ClassOf(AssetFile file, string? said)
    {
        var name = said ?? file.Address[(file.Address.LastIndexOf('/') + 1)..];
        return KnownTypes.Find(name, typeof(SettingsAsset)) switch
        {
            [var type] => type,
            [_, _, ..] => throw new ContentException(file.Name, 0, $"There are several classes called {name}"),
            _ when said is not null => throw new ContentException(file.Name, 0, $"There is no settings class {said}"),
            _ when file.Type.IsAbstract || !file.Type.IsAssignableTo(typeof(SettingsAsset)) => null,
            _ => file.Type,
        };
    }
}
