using Lumora.Online;

namespace Lumora;

/// <summary>The one door to the game's pages. While a rule for a page is active, the request goes to the rule instead.</summary>
public static class TransitionManager
{
    private const float CurtainTime = 0.5f;

    private static readonly Dictionary<Type, List<IBasePageOpenRule>> Rules = [];

    public static void Init()
    {
        // A copy: a rule may take itself away, or add another.
        foreach (var rule in Rules.Values.SelectMany(static rules => rules).ToArray())
            rule.Init();
    }

    public static void OpenPage<T>(ViewParam? param = null) where T : BasePage => OpenPage(typeof(T), param);

    public static void OpenPage(Type type, ViewParam? param)
    {
        if (Rules.GetValueOrDefault(type)?.Find(static r => r.IsActive) is { } rule)
        {
            // It was meant for this page, and would fall for whichever opens next.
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

    /// <summary>The curtain falls for this page only: if it is refused, none falls for a later one.</summary>
    public static void OpenPageBehindFade<T>() where T : BasePage => OpenPageBehindFade<T>(new());
    public static void OpenPageBehindFade<T>(ViewParam param) where T : BasePage => OpenBehindFade(param, OpenPage<T>);

    /// <summary>For whoever stands behind a curtain and must get on: a request during a change of pages would be dropped, and a page that is open already lifts none.</summary>
    public static async Task Reach<T>(ViewParam? param = null) where T : BasePage
    {
        if (BasePage.OpenInProgress)
            await Wait.Until(static () => !BasePage.OpenInProgress, Game.Running);
        if (BasePage.IsOpened<T>())
            await Fade.Hide(CurtainTime);
        else
            OpenPage<T>(param);
    }

    /// <summary>For a lesson that has taken a request over and opens that page after all.</summary>
    public static void OpenPastRulesBehindFade<T>(ViewParam param) where T : BasePage => OpenBehindFade(param, BasePage.Open<T>);

    /// <summary>Of several active ones, the one added first counts.</summary>
    public static void AddRule<T>(IBasePageOpenRule rule) where T : BasePage => RulesOf(typeof(T)).Add(rule);
    public static void RemoveRule<T>(IBasePageOpenRule rule) where T : BasePage => RulesOf(typeof(T)).Remove(rule);

    /// <summary>Dives into the house while the curtain falls.</summary>
    public static Task FadeInBeforeStory()
    {
        Sounds.Home.location_move.PlaySound();
        return Task.WhenAll(Fade.Show(1, showProgress: false, splashSpriteId: null), CameraZoomManager.DoZoomInBeforeStory());
    }

    private static void OpenBehindFade(ViewParam param, Action<ViewParam?> open)
    {
        // The change under way may have a curtain of its own coming.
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
