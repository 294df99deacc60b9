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

/// <summary>Loads the game step by step and opens the main page. If a step fails, the player is told and stays on this page, where the support button
/// still works. The page opens and closes without an animation, because nothing else is there yet.</summary>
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

    /// <summary>Raised once in each run, when the main page has been asked to open.</summary>
    public static event Action? Loaded;
    /// <summary>Raised once in each run, when content can be loaded by address.</summary>
    public static event Action? AssetsInited;

    public static void OnAssetsInited() => AssetsInited.Raise();

    /// <summary>Tells the player that the game could not start.</summary>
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
        // The steps are numbered in an older order, by which the reports are read.
        TutorialStep(4, "migrated");
        if (!_isIntroCompleted)
            Preferences.SetInt(AppInitedStepsKey, 1);
        NewcomerStep("tech_loaded");

        // Loading does not wait for the login. It begins this early so that a better save in the cloud is found before the game is entered.
        Log.Info($"[LOADING PAGE] CURRENT SERVER URI : {ConstantsConfig.ServerUri}");
        BackendManager.AuthAsync(ConstantsConfig.ServerUri, ConstantsConfig.ServerKey).Forget();

        await InitializeAssets();
        TutorialStep(3, "assets_initialized");
        // The board's page is loaded before the managers start, because its mechanics must hear the events that they raise.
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

        // The first view is loaded, and its pictures are drawn, while an overlay covers the screen.
        await Task.WhenAll(LowerCurtain(showHouse), Opening.Next is { } story ? story.ReadAhead() : LoadAsync<MainPage>());
        NotificationManager.Init();
        TransitionManager.OpenPage<MainPage>(new MainPage.MainPageParams { Open = static () => Log.Info(MainPageLine), Opened = static () => Log.Info(EndLine) });
        Loaded.Raise();
        EarlierStates.Keep();
        WarmUp().Forget();
    }

    private static async Task WarmUp()
    {
        // This work would make the films of the opening stutter.
        if (TutorialController.IsInOpening)
            await Wait.Until(IsOpened<MainPage>, Game.Running);
        if (!ConstantsConfig.IsMergelessFlow)
            BoardPreloader.WarmUp().Forget();
        if (Game.Current.Options.Gpu is not null)
            HomePreloader.WarmUp().Forget();
    }

    /// <summary>Asks the player something while loading waits, with input unblocked.</summary>
    private static async Task Unblocked(Func<Task> question)
    {
        BlockerManager.Hide();
        await question();
        BlockerManager.Show();
    }

    private async Task LowerCurtain(Action showHouse)
    {
        // The overlay brings a tip of its own to the same place.
        _tipsText.DOFade(0, 0.1f);
        await Fade.Show(0.5f, showProgress: false, splashSpriteId: null);
        showHouse();
    }

    // Hides the house, which this page covers. Drawing it would take half a second for each picture that loads with Nola's clothes, and delay the
    // overlay as well.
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
                // The player has already been asked to free space.
                await Wait.NextFrame(Game.Running);
            }
        }
    }

    // Starts background downloads, for which loading does not wait.
    private static void StartBackgroundWork()
    {
        var downloader = Assets.DownloadManager.BackgroundContentDownloader;
        downloader.SetLowStorageSpaceResolver(new NativeLowStorageSpaceResolver { AsksOnce = true });
        downloader.Download().Forget();
    }

    /// <summary>Reports a step of the game's start to the analytics, until one start has come as far as the migration of saves.</summary>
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
