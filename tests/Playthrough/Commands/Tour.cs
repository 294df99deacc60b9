using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Shop;
using Lumora.Story;

namespace Lumora.Playthrough;

/// <summary>Takes pictures of every view in a real window: the start of a new profile, then all screens after some minutes of play.</summary>
public sealed class Tour(int seed, Diary diary, string folder)
{
    /// <summary>The time before a view's picture in which the game runs at real speed, for the view's blur and for what it still loads, in
    /// seconds.</summary>
    private const double Unhurried = 0.3;

    private static readonly TimeSpan Played = TimeSpan.FromMinutes(11);

    private readonly HashSet<Type> _shown = [];
    private int _pictures;
    private bool _isTaking;

    /// <summary>Measures the texts of each picture, if set.</summary>
    public TextFit? Fit { get; init; }

    /// <summary>Takes each picture in all languages, if set.</summary>
    public Translations? Translations { get; init; }

    public SensiblePlayer She { get; } = new(seed, diary) { IsHurried = true };

    // Rooms and stories load in real time behind the house and the phone. At full speed, the player's patience would end before that.
    private bool IsInAHurry => !_isTaking && SensiblePlayer.Facing is not (null or IHouseDependedPage or PhonePage);

    private static IEnumerable<Type> Views =>
        BasePage.TypePath.Keys.Concat(BasePopup.TypePath.Keys).Concat(BaseMessageBox.TypePath.Keys);

    /// <param name="only">Beginnings of the names of screens, or "Sdk", for a short tour of these alone. The long tours of all rooms and of all
    /// episodes, and that of the fullest evening, are made only when they are named. An episode's id stands for that one alone.</param>
    public string Run(string language, string size, string[]? only)
    {
        Directory.CreateDirectory(folder);
        void SetLanguage() => Preferences.SetText(PellkitConfig.OverrideLanguageKey, language);
        if (only?.Contains(RoomsTour.Name) is true)
            ShowTheRooms(size, SetLanguage);
        if (only is not [RoomsTour.Name])
            ShowTheScreens(size, SetLanguage, only);
        return $"tour: {_pictures} pictures of {_shown.Count} views in {language} at {size}, in {folder}";
    }

    /// <summary>Waits until the view is open and at rest, and takes its picture. The file has the view's name.</summary>
    /// <param name="state">Tells several pictures of one view apart.</param>
    public async Task Picture<T>(string? state = null, double rest = 1.2) where T : View
    {
        await SensiblePlayer.Await($"{typeof(T).Name} does not come", static () => SensiblePlayer.Facing is T);
        await Wait.Seconds(rest - Unhurried, Game.Running);
        _isTaking = true;
        await Wait.Seconds(Unhurried, Game.Running);
        _shown.Add(typeof(T));
        await Take(state is null ? typeof(T).Name : $"{typeof(T).Name}-{state}");
    }

    /// <summary>Opens a popup and takes its picture.</summary>
    public Task OpenPopup<T>(string? state = null, double rest = 1.2, ViewParam? param = null) where T : BasePopup
    {
        BasePopup.Open<T>(param);
        return Picture<T>(state, rest);
    }

    public async Task Take(string name)
    {
        _isTaking = true;
        await Wait.NextFrame(Game.Running);
        await Player.TakePicture(Path.Combine(folder, $"{name}.png"));
        Fit?.Measure(name);
        if (Translations is not null)
            await Translations.TakePictures(Path.Combine(folder, name));
        _isTaking = false;
        _pictures++;
    }

    private void ShowTheRooms(string size, Action setLanguage)
    {
        using var data = new ScratchFolder();
        using var handset = new Handset(seed) { Folder = data.Path };
        Handset.IsOwnerTaught = true;
        handset.LaunchInWindow(size, setLanguage);
        handset.Play(async () =>
        {
            await Picture<MainPage>("new");
            await RoomsTour.Show(this);
        });
        handset.Close();
        Handset.IsOwnerTaught = false;
    }

    private void ShowTheScreens(string size, Action setLanguage, string[]? only)
    {
        using var data = new ScratchFolder();
        using var handset = new Handset(seed) { Folder = data.Path, IsInAHurry = () => IsInAHurry };
        if (only is null)
        {
            handset.LaunchInWindow(size, setLanguage);
            handset.Play(ShowTheStart);
            handset.Close();
        }

        handset.Launch();
        handset.Play(() => She.PlayFor(Played));
        handset.Close();

        // All lessons are learned, so that none begins in a picture or holds up the way to the next.
        handset.LaunchInWindow(size, (Action)TrialLessons.LearnTheRest + setLanguage);
        List<string> findings = [];
        foreach (var screen in KnownScreen.All.Where(screen => only?.Any(screen.GetType().Name.StartsWith) ?? true))
            try
            {
                handset.Play(async () =>
                {
                    await GoHome();
                    await screen.Show(this);
                });
            }
            catch (Finding finding)
            {
                findings.Add($"{screen.GetType().Name}: {finding.Message}");
            }

        if (only?.Contains("Sdk") ?? true)
            handset.Play(ShowTheSdkScreens);
        if (only is not null)
            handset.Play(() => ShowTheEpisodes(only));
        if (only?.Contains(EveningTour.Name) is true)
            handset.Play(() => EveningTour.Show(this));
        if (findings is [_, ..])
            throw new Finding($"The tour went past {string.Join("\n", findings)}");
        if (only is null && Views.Except(_shown).Select(static view => view.Name).ToList() is [_, ..] unseen)
            throw new Finding($"No picture was taken of {string.Join(", ", unseen)}: each needs a class in tests/Playthrough/Screens");
        handset.Close();
    }

    private async Task ShowTheStart()
    {
        // Time stands still, because on a busy machine the curtain would fall and rise again between two frames.
        Clock.Scale = 0;
        await Take("Splash");
        await SensiblePlayer.Await("No loading page comes", BasePage.IsOpened<LoadingPage>);
        Scene.FindFirst<SplashScreen>()!.GetBelow<Camera>()!.Enabled = false;
        _shown.Add(typeof(LoadingPage));
        await Take(nameof(LoadingPage));
        Clock.Scale = 1;
        await She.PlayUntil(static () => SensiblePlayer.Facing is MainPage);
        await Picture<MainPage>("new");
        await She.PlayUntil(static () => SensiblePlayer.Facing is MergePage);
        await Picture<MergePage>("new");
    }

    private async Task ShowTheSdkScreens()
    {
        foreach (var address in Enum.GetValues<AdKind>().Select(AdScreen.AddressOf).Append(SupportScreen.Address))
        {
            var screen = SdkScreen.Open(address, static _ => { })!;
            await Wait.RealSeconds(1, Game.Running);
            await Take(Path.GetFileName(address));
            Player.Press(Key.Escape);
            await SensiblePlayer.Await($"{address} stays", () => screen == null);
        }

        var purchase = PurchaseManager.Purchase(PurchaseConfig.Get<BundleProduct>().Last(), new());
        await Wait.RealSeconds(1, Game.Running);
        await Take(nameof(StoreDialog));
        Player.Press(Key.Escape);
        await SensiblePlayer.Await("The store's dialog stays", () => purchase.IsCompleted);
    }

    private async Task ShowTheEpisodes(string[] only)
    {
        await SensiblePlayer.Look();
        foreach (var episode in EpisodesTour.Episodes.Where(episode => only.Contains(EpisodesTour.Name) || only.Contains(episode.Id)))
            await EpisodesTour.Show(this, episode);
    }

    public async Task GoHome()
    {
        // With stars left, the player would watch whole stories on the way.
        PlayerDataManager.Spend(PlayerDataManager.Stars, Currency.Stars, GamePlacement.Setup, CurrencyBarUpdateType.ApplyInstantly);
        do
        {
            await She.PlayUntil(static () => SensiblePlayer.Facing is MainPage or MergePage or PhonePage);
            if (SensiblePlayer.Facing is PhonePage phone)
                await She.Follow(phone.HomeButton);
            if (SensiblePlayer.Facing is MergePage board)
                await She.Follow(board.HomeButton);
            // The main page may have a room to open or a level to celebrate.
            await SensiblePlayer.Look();
            await Wait.Seconds(0.5, Game.Running);
            await SensiblePlayer.Await("The main page stays busy", static () => SensiblePlayer.Facing is not MainPage || Scene.FindFirst<Blocker>() == null);
            await Wait.Seconds(0.5, Game.Running);
        }
        while (SensiblePlayer.Facing is not MainPage || Scene.FindFirst<Blocker>() != null);
    }
}
