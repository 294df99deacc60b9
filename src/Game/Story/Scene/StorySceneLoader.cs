using Lumora.House;
using Lumora.Tutorials;
using Velmoran.AssetManagement;

namespace Lumora.Story;

/// <summary>
/// Brings an episode's scene into the game for one run. Only one such scene exists at a time: a later run of the same episode uses it again, and any
/// other episode removes it first.
/// </summary>
public sealed class StorySceneLoader(AssetReference sceneReference, EpisodeConfig story)
{
    private const string ClosingPhoto = "Meta/StoryEnd/photo", StagingFile = "Story.staging", TemplateEnding = ".template.json";

    /// <summary>The folders of pictures that only episodes show. They leave the memory with the scene.</summary>
    public static readonly string[] PictureFolders = ["Episodes", "Sets", "Characters/Cast"];

    private static StorySceneLoader? _loadedInstance;
    private static bool _wasOneRead;

    private readonly AssetReference _sceneReference = sceneReference;
    private readonly EpisodeConfig _story = story;
    private bool _isAbandoned;

    public BaseEpisodeScene? Scene { get; private set; }
    public bool IsLoaded { get; private set; }
    /// <summary>Whether the scene was taken over from an earlier run of the episode, and is still as that run has left it.</summary>
    public bool WasLoadedBefore { get; private set; }

    /// <summary>Removes the scene of a story, even when the run that placed it has been followed by others.</summary>
    public static void UnloadSceneOf(EpisodeConfig story)
    {
        if (_loadedInstance is { } owner && owner._story == story)
            owner.UnLoad();
        else if (_loadedInstance is null)
        {
            // The story was left before its scene was placed.
            Assets.Unload(story.SceneReference);
            FreePictures();
        }
    }

    /// <summary>
    /// Prepares the pictures of a scene that is on the device while the loading screen still appears or a chat comes first, because they take longer
    /// than all else. The first scene after the program's start also brings the figures that all scenes share, so it is read only when the loading
    /// screen covers everything.
    /// </summary>
    public static async Task PrepareSceneOf(EpisodeConfig story, Task curtain)
    {
        if (!story.SceneReference.IsValid || _loadedInstance is not null || Game.Current.Options.Gpu is null)
            return;
        try
        {
            var scene = story.SceneReference.Id;
            await (_wasOneRead ? ReadPartsOf(scene) : curtain);
            var cast = Resources.Load<Cast>(scene);
            if (cast == null && await Assets.DownloadManager.IsDownloaded(story.SceneReference, Game.Running))
                cast = await Assets.LoadAsync<Cast>(scene, cancellationToken: Game.Running);
            cast?.PreparePictures();
            _wasOneRead = true;
            Sprite.Prepare(ClosingPhoto);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // Placing the scene asks the player, unless the fault has passed by then. Another program may have held the file.
            Log.Warning($"[Story] {story.Id} is not ready ahead: {e.Message}");
        }
    }

    /// <summary>
    /// Places the scene, and leaves the loading screen up. It asks the player to retry until it succeeds, and ends as cancelled when the scene is
    /// unloaded meanwhile.
    /// </summary>
    /// <param name="withInit">Whether a new scene is set up for the episode's beginning.</param>
    public async Task Load(bool withInit)
    {
        if (IsLoaded || !_sceneReference.IsValid)
            return;
        _isAbandoned = false;
        // References are compared as objects and not by their addresses, because two episodes that name one scene do not share it.
        if (_loadedInstance is { } owner && ReferenceEquals(owner._sceneReference, _sceneReference))
        {
            (Scene, WasLoadedBefore, IsLoaded) = (owner.Scene, true, true);
            return;
        }
        _loadedInstance?.UnLoad();

        await (BasePage.IsOpened<MainPage>() || BasePage.IsOpened<EmptyPage>()
            ? TransitionManager.FadeInBeforeStory()
            : Fade.Show(0.5f, showProgress: false, _story.SplashId));
        while (!await TryPlace(withInit))
            await LoadingErrorResolveDialog.RetryResolver.GetResolve();
        (_loadedInstance, IsLoaded) = (this, true);
    }

    public void StopSounds(bool stopMusic)
    {
        if (Scene != null)
            Scene.StopSounds(stopMusic);
    }

    public void UnLoad()
    {
        if (!IsLoaded)
        {
            _isAbandoned = true;
            return;
        }
        if (!WasLoadedBefore)
        {
            _loadedInstance = null;
            Remove(Scene == null ? null : Scene.Object, wasShown: true);
        }
        (Scene, IsLoaded, WasLoadedBefore) = (null, false, false);
    }

    /// <summary>
    /// Frees the memory of the episodes' pictures, unless a film comes next, whose pictures are prepared already. In that case all are freed after
    /// the film.
    /// </summary>
    private static void FreePictures()
    {
        if (Opening.Next is not { SceneReference.IsValid: false })
            Sprite.Free(PictureFolders);
    }

    private static string FolderOf(string scene) => scene[..(scene.LastIndexOf('/') + 1)];
    private static string StagingOf(string scene) => FolderOf(scene) + Path.GetFileNameWithoutExtension(StagingFile);

    /// <summary>
    /// Reads the parts of a scene over several frames, while something else moves on the screen. A downloaded scene comes out of its bundle at once,
    /// so only the files that it names are read.
    /// </summary>
    public static async Task ReadPartsOf(string scene)
    {
        var folder = FolderOf(scene);
        var shipped = Resources.ReadText(folder + StagingFile);
        await Read(Casting.GuessAddresses(shipped ?? Addressables.ReadText(scene, folder + StagingFile) ?? "", folder));
        await Wait.NextFrame(Game.Running);
        Resources.Load<Staging>(StagingOf(scene))?.PreparePictures();
        await Read(shipped is not null ? [scene] : Casting.AddressesIn(Addressables.ReadText(scene, scene + TemplateEnding) ?? ""));

        static Task Read(IEnumerable<string> addresses) => Resources.ReadAhead(addresses, static () => Wait.NextFrame(Game.Running));
    }

    private async Task<bool> TryPlace(bool withInit)
    {
        StopIfAbandoned();
        HouseManager.Unload();
        SceneObject? placed = null;
        try
        {
            placed = await Assets.InstantiateAsync(_sceneReference, _story.Progresses.GetOrCreate(_sceneReference.Id), Game.Running);
            StopIfAbandoned();
            Scene = placed.Get<BaseEpisodeScene>() ?? throw new InvalidKeyException($"\"{_sceneReference}\" is no episode's scene");
            await Scene.Preload();
            StopIfAbandoned();
            if (withInit)
                Scene.Init(_story, BaseEpisodeScene.FromTheStart);
            return true;
        }
        catch (Exception e) when (Game.IsRunning)
        {
            Remove(placed, wasShown: !_isAbandoned);
            Scene = null;
            StopIfAbandoned();
            Log.Exception(e);
            return false;
        }
    }

    /// <param name="wasShown">Whether the scene was on screen. Otherwise camera and music may be the house's again, and are left alone.</param>
    private void Remove(SceneObject? placed, bool wasShown)
    {
        if (Scene != null && wasShown)
            Scene.Unload();
        else if (Scene != null)
            Scene.TimeScaleManager.Unload();
        string[] rooms = placed != null ? RoomsIn(placed) : [];
        if (placed != null)
            placed.Destroy();
        Assets.Unload(_sceneReference);
        Resources.Forget(_sceneReference.Id);
        Resources.Forget(StagingOf(_sceneReference.Id));
        FreePictures();
        Sprite.Free(rooms);
    }

    /// <summary>The folders of rooms whose pictures the scene has drawn. An episode may be played between a room's walls.</summary>
    private static string[] RoomsIn(SceneObject scene) =>
    [
        .. scene.AllBelow<SpriteRenderer>().Select(static piece => piece.Sprite?.Name ?? "")
            .Where(static name => name.StartsWith(RoomBasis.PicturesFolder + "/", StringComparison.Ordinal)).Select(static name => name[..name.LastIndexOf('/')]).Distinct(),
    ];

    private void StopIfAbandoned()
    {
        if (_isAbandoned)
            throw new OperationCanceledException();
    }
}
