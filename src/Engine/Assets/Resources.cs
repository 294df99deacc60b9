namespace Engine;

/// <summary>Loads the assets that ship with the program, by their path without ending. One path gives the same object for the whole run.</summary>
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

    /// <summary>The store of the shipped assets. Bundles look here for assets that they mention and do not hold.</summary>
    public static AssetStore Store => Game.Current.Part<State>().Store;

    /// <summary>
    /// Loads settings, an object template (as <see cref="SceneObject"/>, or as a component on its root), a sprite, sound, font, material, shader or
    /// skeleton. Null when it is missing or of another type.
    /// </summary>
    public static T? Load<T>(string path) where T : EngineObject => Store.Load<T>(path);
    public static EngineObject? Load(string path, Type type) => Store.Load(path, type);

    /// <summary>Loads a shipped asset, for callers that await every asset wherever it lies. The task is finished at once.</summary>
    public static Task<T?> LoadAsync<T>(string path, CancellationToken token) where T : EngineObject =>
        token.IsCancellationRequested ? Task.FromCanceled<T?>(token) : Task.FromResult(Load<T>(path));

    /// <summary>The text of a shipped file, which is named with its ending. Null when it is missing.</summary>
    public static string? ReadText(string name) => Store.Read(name) is { } bytes ? AssetFile.TextOf(bytes) : null;
    public static byte[]? ReadBytes(string name) => Store.Read(name);

    /// <summary>The paths of the files below a folder, with their endings, in alphabetical order.</summary>
    public static IEnumerable<string> List(string folder = "") => Store.NamesIn(folder.Length == 0 ? "" : folder.TrimEnd('/') + "/");

    /// <summary>
    /// Reads the skeletons and templates of the folders, one a frame, and starts to draw their pictures, for a screen that comes soon.
    /// </summary>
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
    /// Loads templates, skeletons and drawings, with all that the templates mention, in small portions, and awaits <paramref name="nextSlice"/>
    /// before each, so that no frame takes long. Another thread finds and parses the files. Addresses without a file are skipped.
    /// </summary>
    public static async Task ReadAhead(IEnumerable<string> addresses, Func<Task> nextSlice)
    {
        // The weight of a drawing is 1. That of any other file grows with its size.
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
            // If somebody has loaded the asset meanwhile, its parsed text is left over.
            ParsedAhead.Forget(name);
        }
    }

    /// <summary>Adds a loader for another kind of asset to this run. Call it before the first scene.</summary>
    public static void AddLoader<T>(string ending, Func<AssetFile, T?> read) where T : EngineObject =>
        Game.Current.Part<AssetLoaders>().All.Add(new(typeof(T), ending, read));

    /// <summary>Parses shipped JSON files before their first load. It needs no game, and any thread may call it.</summary>
    /// <param name="paths">Folders with their closing slash, and files with their ending, in the order of need.</param>
    public static void ParseAhead(params string[] paths)
    {
        var files = new AssetFolder(Path.Combine(new GameOptions().ContentFolders[0], "Resources"));
        foreach (var name in paths.SelectMany(path => path.EndsWith('/') ? files.NamesIn(path) : [path]))
            if (name.EndsWith(".json", StringComparison.Ordinal) && files.Read(name) is { } bytes)
                ParsedAhead.Parse(name, bytes);
    }

    /// <summary>Drops the files that <see cref="ParseAhead"/> has parsed and nobody has loaded.</summary>
    public static void ForgetParsed() => ParsedAhead.ForgetAll();

    /// <summary>
    /// Forgets a loaded asset, for a large file that is seldom needed. What was made from it lasts as long as somebody holds it, and the next load
    /// reads the file anew.
    /// </summary>
    public static void Forget(string path) => Store.Forget(path);

    /// <summary>
    /// Runs the code that makes pictures, shaders and sounds once, so that the first real ones need not wait for its compilation. It needs no game,
    /// and any thread may call it.
    /// </summary>
    public static void WarmUpMedia()
    {
        VectorPicture.WarmUp();
        _ = new Shader(nameof(WarmUpMedia), "#fragment\nuniform vec4 _Color;");
        _ = SoundRecipe.Read("""{ "voices": [{ "notes": "C4" }] }""").Length;
    }

    /// <summary>
    /// Runs the code that reads files once, so that the first real one need not wait for its compilation. It needs no game, and any thread may call
    /// it.
    /// </summary>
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
