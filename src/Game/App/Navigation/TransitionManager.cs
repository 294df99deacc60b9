using Lumora.Online;

namespace Lumora;

/// <summary>Opens the game's pages. While a rule for a page is active, the request goes to that rule instead.</summary>
public static class TransitionManager
{
    private const float CurtainTime = 0.5f;

    private static readonly Dictionary<Type, List<IBasePageOpenRule>> Rules = [];

    public static void Init()
    {
        // A copy is needed, because a rule may remove itself or add another.
        foreach (var rule in Rules.Values.SelectMany(static rules => rules).ToArray())
            rule.Init();
    }

    public static void OpenPage<T>(ViewParam? param = null) where T : BasePage => OpenPage(typeof(T), param);

    public static void OpenPage(Type type, ViewParam? param)
    {
        if (Rules.GetValueOrDefault(type)?.Find(static r => r.IsActive) is { } rule)
        {
            // The overlay was meant for this page. If it stayed, it would cover whichever page opens next.
            if (!BasePage.OpenInProgress)
                CallOffFade();
            rule.Start(param);
        }
        else
        {
            ExitToHomeDebug.Step(8);
            PageManager.Open(type, param);
        }
    }

    /// <summary>Opens a page while an overlay covers the screen. If the page is refused, the overlay is removed too.</summary>
    public static void OpenPageBehindFade<T>() where T : BasePage => OpenPageBehindFade<T>(new());
    public static void OpenPageBehindFade<T>(ViewParam param) where T : BasePage => OpenBehindFade(param, OpenPage<T>);

    /// <summary>Opens a page for callers that have covered the screen with an overlay. It first waits for a running change of pages, which would drop
    /// the request. If the page is open already, it removes the overlay itself.</summary>
    public static async Task Reach<T>(ViewParam? param = null) where T : BasePage
    {
        if (BasePage.OpenInProgress)
            await Wait.Until(static () => !BasePage.OpenInProgress, Game.Running);
        if (BasePage.IsOpened<T>())
            await Fade.Hide(CurtainTime);
        else
            OpenPage<T>(param);
    }

    /// <summary>Opens a page while an overlay covers the screen, without asking the page's rules. A lesson calls it after it has taken over a
    /// request.</summary>
    public static void OpenPastRulesBehindFade<T>(ViewParam param) where T : BasePage => OpenBehindFade(param, BasePage.Open<T>);

    /// <summary>Adds a rule for a page. If several are active, the one that was added first counts.</summary>
    public static void AddRule<T>(IBasePageOpenRule rule) where T : BasePage => RulesOf(typeof(T)).Add(rule);
    public static void RemoveRule<T>(IBasePageOpenRule rule) where T : BasePage => RulesOf(typeof(T)).Remove(rule);

    /// <summary>Covers the screen with an overlay while the camera zooms into the house, before a story begins.</summary>
    public static Task FadeInBeforeStory()
    {
        Sounds.Home.location_move.PlaySound();
        return Task.WhenAll(Fade.Show(1, showProgress: false, splashSpriteId: null), CameraZoomManager.DoZoomInBeforeStory());
    }

    private static void OpenBehindFade(ViewParam param, Action<ViewParam?> open)
    {
        // The change of pages that is under way may be about to show an overlay of its own.
        if (BasePage.OpenInProgress)
        {
            param.Dropped.Raise();
            return;
        }
        BasePage.SetBeforePageOpenFunc(static () =>
        {
            CallOffFade();
            return Fade.Show(0.25f, showProgress: false, splashSpriteId: null);
        });
        param.Rejected += CallOffFade;
        param.Dropped += CallOffFade;
        open(param);
    }

    private static void CallOffFade() => BasePage.SetBeforePageOpenFunc(null);

    private static List<IBasePageOpenRule> RulesOf(Type page) => Rules.TryGetValue(page, out var rules) ? rules : Rules[page] = [];
}
