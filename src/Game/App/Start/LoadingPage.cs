using System.Globalization;
using Lumora.Data;
using Lumora.House;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Online;
using Lumora.Tutorials;
using Velmoran.AssetManagement;

namespace Lumora;

/// <summary>
/// Brings the game up, step by step, and opens the main page. A step that fails is told, and leaves the player here, where the
/// support button still answers. It comes and goes without an animation: nothing else is there yet.
/// </summary>
public sealed class LoadingPage : BasePage, ILoadingPage, IProgress<float>
{
    public const string AppInitedStepsKey = "AnalyticsAppInitedStepsKey";
    public const string MainPageLine = "[Start] The main page appears.", EndLine = "[Start] The main page takes touches.";

    private const string Funnel = "APP_init";

    private static bool _isIntroCompleted;

    [Stored] private ProgressBarWithVFX _progressBar = null!;
    [Stored] private FadeGroup _progressBarFadeGroup = null!;
    [Stored] private BaseButton _buttonSupport = null!;
    [Stored] private Text _tipsText = null!;

    /// <summary>Once a run: the main page has been asked to open.</summary>
    public static event Action? Loaded;
    /// <summary>Once a run: content can be loaded by address from here on.</summary>
    public static event Action? AssetsInited;

    public static void OnAssetsInited() => AssetsInited.Raise();

    /// <summary>The start ends here.</summary>
    public static Task Tell(Exception failure) => SaveNotice.Ask(new()
    {
        Title = TextLocalization.GetTranslations("StartNotice/Title"),
        Message = TextLocalization.GetTranslations("StartNotice/Message"),
        Details = failure.Source ?? "",
        Advice = TextLocalization.GetTranslations("StartNotice/Advice"),
    });

    public void Report(float value) => _progressBar.Value = value;

    protected override void OnCreate()
    {
        _buttonSupport.Click += static () => Pellkit.OpenSupportPage("");
        _tipsText.ShowTip();
        Sounds.Home.home_theme_2?.Prepare();
    }

    protected override void OnOpenStart(ViewParam? param)
    {
        _progressBarFadeGroup.SetAlpha(0);
        _progressBar.Object.SetActive(false);
    }

    protected override void OnOpenComplete() => TryLoad().Forget();
    protected override void OnCloseComplete() => BlockerManager.Hide();

    protected override void PlayAnimationOpen(View? previousView)
    {
        Position2D = default;
        CompleteAnimationOpen();
    }

    protected override void PlayAnimationClose(View? nextView)
    {
        Position2D = new(1000);
        CompleteAnimationClose();
    }

    private async Task TryLoad()
    {
        try
        {
            await Load();
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Exception(e);
            BlockerManager.Hide();
            await Tell(e);
        }
    }

    private async Task Load()
    {
        BlockerManager.Show();
        _isIntroCompleted = Preferences.Has(AppInitedStepsKey);
        TutorialStep(1, "loading_showed");
        ProvideLoadErrorResolver(LoadingErrorResolveDialog.RetryAndCancelResolver);
        ProvideLowStorageErrorResolved(new NativeLowStorageSpaceResolver());

        await RemoteController.Init();
        TutorialStep(2, "pellkit_initialized");
        await Unblocked(DataFolderCheck.Run);
        MigrationManager.Migrate();
        // The funnel's numbers are older than this order, and reports are read by them.
        TutorialStep(4, "migrated");
        if (!_isIntroCompleted)
            Preferences.SetInt(AppInitedStepsKey, 1);
        NewcomerStep("tech_loaded");

        // Loading does not wait for the login. Begun this early, it can find a better cloud save before the game is entered.
        Log.Info($"[LOADING PAGE] CURRENT SERVER URI : {ConstantsConfig.ServerUri}");
        BackendManager.AuthAsync(ConstantsConfig.ServerUri, ConstantsConfig.ServerKey).Forget();

        await InitializeAssets();
        TutorialStep(3, "assets_initialized");
        // The board's page comes before the managers: its mechanics must hear of the events that those start.
        await Task.WhenAll(
            _progressBarFadeGroup.Fade(1, 0.3f, FadeElements.All).Ended(Alive),
            ConstantsConfig.IsMergelessFlow ? Task.CompletedTask : PageManager.LoadAllAsync(static page => page == typeof(MergePage)),
            HouseManager.Preload());

        StartBackgroundWork();
        StartupManager.InitOnLoad();
        MigrationManager.Finish();
        NewcomerStep("app_initialized");

        HouseManager.Init();
        var showHouse = HideHouse();
        _progressBar.Object.SetActive(TutorialController.IsLoadingHouseAvailable);
        if (TutorialController.IsLoadingHouseAvailable)
            await HouseManager.Load(this, forceDownload: true);
        await Unblocked(DamagedSaves.Tell);
        if (CloudDataManager.IsPreferredDataAvailable)
            await Unblocked(static () => CloudDataManager.TryShowPopup(CloudDataManager.OfferDelay));
        if (_progressBar.Value < 1)
            Report(1);

        // What comes first is made, and its pictures are drawn, while the curtain falls.
        await Task.WhenAll(LowerCurtain(showHouse), Opening.Next is { } story ? story.ReadAhead() : LoadAsync<MainPage>());
        NotificationManager.Init();
        TransitionManager.OpenPage<MainPage>(new MainPage.MainPageParams { Open = static () => Log.Info(MainPageLine), Opened = static () => Log.Info(EndLine) });
        Loaded.Raise();
        EarlierStates.Keep();
        WarmUp().Forget();
    }

    private static async Task WarmUp()
    {
        // A film would stutter.
        if (TutorialController.IsInOpening)
            await Wait.Until(IsOpened<MainPage>, Game.Running);
        if (!ConstantsConfig.IsMergelessFlow)
            BoardPreloader.WarmUp().Forget();
        if (Game.Current.Options.Gpu is not null)
            HomePreloader.WarmUp().Forget();
    }

    /// <summary>For questions that loading waits for.</summary>
    private static async Task Unblocked(Func<Task> question)
    {
        BlockerManager.Hide();
        await question();
        BlockerManager.Show();
    }

    private static async Task LowerCurtain(Action showHouse)
    {
        await Fade.Show(0.5f, showProgress: false, splashSpriteId: null);
        showHouse();
    }

    // Behind this page nobody sees the house. A frame that drew it would wait for its pictures: half a second for each that comes
    // while the heroine's clothes load, and then the curtain's.
    private static Action HideHouse()
    {
        var camera = CameraManager.GetCamera(LayerHelper.Interactive, useObjectLayer: true)!;
        var layers = camera.CullingMask;
        camera.CullingMask = 0;
        return () => camera.CullingMask = layers;
    }

    private static async Task InitializeAssets()
    {
        while (true)
        {
            try
            {
                await Assets.InitializeAsync(autoRetry: true);
                OnAssetsInited();
                return;
            }
            catch (LowStorageFreeSpaceException)
            {
                // The player has been asked to make room.
                await Wait.NextFrame(Game.Running);
            }
        }
    }

    // Loading waits for none of it.
    private static void StartBackgroundWork()
    {
        var downloader = Assets.DownloadManager.BackgroundContentDownloader;
        downloader.SetLowStorageSpaceResolver(new NativeLowStorageSpaceResolver { AsksOnce = true });
        downloader.Download().Forget();
    }

    /// <summary>Only until one start has come as far as the migration.</summary>
    private static void TutorialStep(int index, string stepName)
    {
        if (!_isIntroCompleted)
            Pellkit.trackTutorialStep(Funnel, string.Create(CultureInfo.InvariantCulture, $"000{index}:{stepName}"));
    }

    private static void NewcomerStep(string stepName)
    {
        if (!TutorialController.IsStepCompleted(TutorialId.Greeting))
            Analytics.AutoIncrementTutorialStep(Funnel, stepName);
    }
}
