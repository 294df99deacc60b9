namespace Engine;

/// <summary>What ships with the program, by path without ending. The same path gives the same object for the whole run.</summary>
public static class Resources
{
    private sealed class State
    {
        public readonly AssetStore Store = new(
        [
            .. Game.Current.Options.ContentFolders.Reverse().Select(f => new AssetFolder(Path.Combine(f, "Resources"))),
            new AssetFolder(Font.Folder),
        ]);
    }

    /// <summary>Bundles lean on it for what they mention and do not hold.</summary>
    public static AssetStore Store => Game.Current.Part<State>().Store;

    /// <summary>
    /// Settings assets, object templates (as <see cref="SceneObject"/>, or as a component on its root), sprites,
    /// sounds, fonts, materials, shaders, skeletons. Null when it is missing or of another type.
    /// </summary>
    public static T? Load<T>(string path) where T : EngineObject => Store.Load<T>(path);
    public static EngineObject? Load(string path, Type type) => Store.Load(path, type);

    /// <summary>For callers that must not care where an asset lies. What ships is there at once.</summary>
    public static Task<T?> LoadAsync<T>(string path, CancellationToken token) where T : EngineObject =>
        token.IsCancellationRequested ? Task.FromCanceled<T?>(token) : Task.FromResult(Load<T>(path));

    /// <summary>The text of a file, its name with ending. Null when it is missing.</summary>
    public static string? ReadText(string name) => Store.Read(name) is { } bytes ? AssetFile.TextOf(bytes) : null;
    public static byte[]? ReadBytes(string name) => Store.Read(name);

    /// <summary>The files below a folder, with their endings, in order.</summary>
    public static IEnumerable<string> List(string folder = "") => Store.NamesIn(folder.Length == 0 ? "" : folder.TrimEnd('/') + "/");

    /// <summary>For a screen that is soon to come: reads the folders' skeletons and templates, one a frame, and has their pictures drawn.</summary>
    public static async Task Prepare(CancellationToken token, params string[] folders)
    {
        foreach (var folder in folders)
        {
            await Wait.NextFrame(token);
            Sprite.Prepare(Paths(folder, ".svg"));
            foreach (var (ending, type) in new[] { (".skeleton.json", typeof(SkeletonData)), (".template.json", typeof(SceneObject)) })
                foreach (var path in Paths(folder, ending))
                {
                    await Wait.NextFrame(token);
                    Load(path, type);
                }
        }

        static string[] Paths(string folder, string ending) => [.. List(folder).Where(name => name.EndsWith(ending)).Select(name => name[..^ending.Length])];
    }

    /// <summary>
    /// Loads templates, skeletons and drawings in slices, and before a template all that it names: at once, a page takes
    /// several frames. Files are found and parsed on another thread. Addresses of nothing are passed over.
    /// </summary>
    public static async Task ReadAhead(IEnumerable<string> addresses, Func<Task> nextSlice)
    {
        // A drawing counts one, and anything else by the size of its file.
        const int Slice = 20, BytesOfOne = 150;
        var store = Store;
        var names = (await OtherThread.Run(() => Task.FromResult(Mentions.Of(store, addresses)))).FindAll(name => !store.HasRead(name));
        var weights = await OtherThread.Run(() => Task.FromResult(names.ConvertAll(name =>
        {
            if (!name.EndsWith(".json", StringComparison.Ordinal) || store.Read(name) is not { } bytes)
                return 1;
            ParsedAhead.Parse(name, bytes);
            return Slice / 4 + bytes.Length / BytesOfOne;
        })));
        var room = 0;
        foreach (var (name, weight) in names.Zip(weights))
        {
            if (weight > room)
            {
                await nextSlice();
                room = Slice;
            }
            room -= weight;
            var (address, loader) = AssetStore.Identify(name)!.Value;
            Load(address, name.EndsWith(".svg", StringComparison.Ordinal) ? typeof(Sprite) : loader.Type);
            // Somebody may have loaded it meanwhile.
            ParsedAhead.Forget(name);
        }
    }

    /// <summary>Teaches this run another kind of asset. Call it before the first scene.</summary>
    public static void AddLoader<T>(string ending, Func<AssetFile, T?> read) where T : EngineObject =>
        Game.Current.Part<AssetLoaders>().All.Add(new(typeof(T), ending, read));

    /// <summary>Parses shipped JSON files for their first load. It needs no game, and any thread may call it.</summary>
    /// <param name="paths">Folders with their closing slash, and files with their ending, in the order of need.</param>
    public static void ParseAhead(params string[] paths)
    {
        var files = new AssetFolder(Path.Combine(new GameOptions().ContentFolders[0], "Resources"));
        foreach (var name in paths.SelectMany(path => path.EndsWith('/') ? files.NamesIn(path) : [path]))
            if (name.EndsWith(".json", StringComparison.Ordinal) && files.Read(name) is { } bytes)
                ParsedAhead.Parse(name, bytes);
    }

    /// <summary>What the start has parsed ahead and nobody has asked for.</summary>
    public static void ForgetParsed() => ParsedAhead.ForgetAll();

    /// <summary>
    /// For a large file that is seldom needed. What was made from it lasts as long as somebody holds it, and the next load
    /// reads it anew.
    /// </summary>
    public static void Forget(string path) => Store.Forget(path);

    /// <summary>Does what the first picture, sound and text would have to wait for. It needs no game, and any thread may call it.</summary>
    public static void WarmUpMedia()
    {
        VectorPicture.WarmUp();
        _ = new Shader(nameof(WarmUpMedia), "#fragment\nuniform vec4 _Color;");
        _ = SoundRecipe.Read("""{ "voices": [{ "notes": "C4" }] }""").Length;
    }

    /// <summary>Does what the first file would have to wait for. It needs no game, and any thread may call it.</summary>
    public static void WarmUp()
    {
        JsonText.Parse("""{ "a": [1, 0.5, true, ""] }""", nameof(WarmUp));
        KnownTypes.Find(nameof(Camera), typeof(Component));
        foreach (var type in (Type[])[typeof(Camera), typeof(SpriteRenderer), typeof(SkeletonAnimation), typeof(ParticleSystem)])
        {
            StoredFields.Of(type);
            ComponentTraits.Of(type);
        }
    }
}
