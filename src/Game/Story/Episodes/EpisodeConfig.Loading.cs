using Lumora.Heroine;
using Velmoran.AssetManagement;

namespace Lumora.Story;

// This part brings everything that a run needs onto the device.
public sealed partial class EpisodeConfig
{
    public event Action? LoadingStarted, LoadingCompleted;
    /// <summary>Raised after every failed attempt to load the story, before the player is asked.</summary>
    public event Action? LoadingFailed;
    public static event Action<EpisodeConfig>? StaticLoadingStarted, StaticLoadingCompleted, StaticLoadingFailed;

    /// <summary>The loaded stage data, in the order of <see cref="DataReferences"/>.</summary>
    public BaseStageData?[] Datas { get; private set; } = [];
    /// <summary>
    /// The progress of the story's loading, which the splash shows. The entry named by the scene's address is reported by whoever places the scene.
    /// </summary>
    public Progresses Progresses { get; private set; } = new();

    /// <summary>Loads what the story needs. Returns false when the player has given up after a failure.</summary>
    public async Task<bool> Preload()
    {
        Announce(LoadingStarted, StaticLoadingStarted);
        Datas = new BaseStageData?[_dataReferences.Length];
        Progresses = new("main", Fade.Progress, _dataReferences.Length + (_sceneReference.IsValid ? 4 : 2));
        var resolver = StoryManager.IsExitAllowed ? LoadingErrorResolveDialog.RetryAndCancelResolver : LoadingErrorResolveDialog.RetryResolver;

        while (true)
        {
            try
            {
                await LoadContent();
                Announce(LoadingCompleted, StaticLoadingCompleted);
                return true;
            }
            catch (Exception e) when (Game.IsRunning)
            {
                // When the load was cancelled, the player has already refused to make room on the device.
                if (e is not OperationCanceledException)
                    Log.Exception(e);
                Announce(LoadingFailed, StaticLoadingFailed);
                if (e is not OperationCanceledException && await resolver.GetResolve() == LoadingErrorResolve.Retry)
                    continue;
                UnloadDatas();
                return false;
            }
        }
    }

    /// <summary>Reads a story that ships with the program while something else is on the screen, so that its loading screen is short.</summary>
    public async Task ReadAhead()
    {
        if (Game.Current.Options.Gpu is null)
            return;
        try
        {
            foreach (var reference in _dataReferences)
                if (Resources.Load<BaseStageData>(reference.Id) is { } data)
                    await data.ReadAhead();
            if (_sceneReference.IsValid)
                await StorySceneLoader.ReadPartsOf(_sceneReference.Id);
        }
        catch (ContentException)
        {
            // The loading will meet the same fault, and ask the player.
        }
    }

    /// <summary>The files of the looks that the story can show, and of their icons.</summary>
    public async Task<List<ResourceLocation>> GetSkinsResourceLocations()
    {
        var items = SkinItems;
        items.UnionWith(_skinDataset.Concat(_choiceSuitSkinDataset).Select(static set => set.MainItem));
        var keys = items.SelectMany(static item => (AssetKey[])
        [
            Listed(SeparatedSkinAssetStorage.Instance, item.Skin),
            Listed(SkinStorage.SkinIconStorage, SkinManager.GetIconName(item.Category, item.Skin)),
        ]);
        return [.. (await keys.GetResourceLocations()).OfType<ResourceLocation>()];

        // Colours, and the skins inside Nola's skeleton, are in no catalogue.
        static AssetKey Listed(BaseAssetManager catalogue, string id) => catalogue.Data.FirstOrDefault(entry => entry.AssetId == id)?.AssetReference;
    }

    /// <summary>
    /// Loads the story's stage data, scene and looks. A second attempt passes quickly over what the first has loaded. After a failure only the caller
    /// asks the player.
    /// </summary>
    private async Task LoadContent()
    {
        foreach (var (index, reference) in _dataReferences.Index().Where(static entry => entry.Item.IsValid))
            Datas[index] = await Assets.LoadAsync<BaseStageData>(reference, Progresses.GetOrCreate(reference.Id), Game.Running)
                ?? throw new InvalidKeyException($"The story {_id} lacks its stage data \"{reference}\"");
        foreach (var data in Datas.OfType<BaseStageData>())
            await data.Load();
        Progresses.GetOrCreate("stages").Report(1);

        var downloads = Assets.DownloadManager;
        if (_sceneReference.IsValid)
            await downloads.DownloadDependenciesAsync(_sceneReference, Game.Running, Progresses.GetOrCreate("download_" + _sceneReference.Id));
        await downloads.DownloadDependenciesAsync(await GetSkinsResourceLocations(), Game.Running, Progresses.GetOrCreate("download_skins"), resolver: null);
    }

    private void UnloadDatas()
    {
        foreach (var data in Datas.OfType<BaseStageData>())
        {
            data.Unload();
            Assets.Unload(data);
        }
        Datas = [];
    }
}
