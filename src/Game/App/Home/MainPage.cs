using Lumora.Data;
using Lumora.House;
using Lumora.Merge;

namespace Lumora;

/// <summary>Home: what lies over the house, and the way to the board.</summary>
public sealed class MainPage : Page<MainPage.MainPageParams>, IMainPage, IHouseDependedPage
{
    public sealed class MainPageParams : ViewParam
    {
        public bool PlayButtonLocked { get; init; }
        public MainTopBarSettings MainTopBarSettings { get; init; } = MainTopBarSettings.Default;
    }

    private const float PunchDelay = 3;

    [Stored] private ShinyButton _playButton = null!;

    public ShinyButton PlayButton => _playButton;

    public Task ShowMainTopBar() =>
        MainTopBar.Instance?.DoShow(LayerHelper.Page, ViewParam.GetMainTopBarSettings(), showShop: true, showOffer: true) ?? Task.CompletedTask;

    public override void Close()
    {
        base.Close();
        PlayButton.StopPunch();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _playButton.Click += Play;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        // The home buttons bring no parameters.
        base.OnOpenStart(viewParam ?? new MainPageParams());
        PlayButton.SetLocked(ViewParam.GetPlayButtonLocked());
        MainTopBar.ApplyInstantly();
        HouseManager.ShowGirl(animated: true);
        HouseManager.SetScrollEnabled(rooms: true, roomParts: true);
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        HouseManager.SetScrollEnabled(rooms: false, roomParts: false);
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        PlayButton.StartPunch(PunchDelay);
    }

    protected override Task DoShow(View? previousView) => Task.WhenAll(ShowMainTopBar(), base.DoShow(previousView));

    protected override Task DoHide(View? nextView)
    {
        MainTopBar.Instance?.DoHide().Forget();
        return base.DoHide(nextView);
    }

    private static void Play()
    {
        switch (ConstantsConfig.FlowType)
        {
            case GameFlowType.Default or GameFlowType.Linear or GameFlowType.LinearNoEpisodes:
                SetBeforePageOpenFunc(FadeOnce);
                TransitionManager.OpenPage<MergePage>();
                break;
            case GameFlowType.Mergeless:
                // There is no board in this flow; the button belongs to its missions.
                break;
            default:
                throw new ArgumentException($"Unexpected Game Flow Type {ConstantsConfig.FlowType}");
        }
    }

    // Or every later page would come from behind a curtain too.
    private static Task FadeOnce()
    {
        SetBeforePageOpenFunc(null);
        return Fade.Show(0.25f, showProgress: false, splashSpriteId: null);
    }
}
