namespace Lumora;

/// <summary>The one door to the game's pages. While a rule for a page is active, the request goes to the rule instead.</summary>
public static class TransitionManager
{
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
            rule.Start(param);
        else
            PageManager.Open(type, param);
    }

    /// <summary>The curtain falls for this page only: if it is refused, none falls for a later one.</summary>
    public static void OpenPageBehindFade<T>() where T : BasePage
    {
        // The change under way may have a curtain of its own coming.
        if (BasePage.OpenInProgress)
            return;
        BasePage.SetBeforePageOpenFunc(static () =>
        {
            CallOff();
            return Fade.Show(0.25f, showProgress: false, splashSpriteId: null);
        });
        OpenPage<T>(new() { Rejected = CallOff, Dropped = CallOff });

        static void CallOff() => BasePage.SetBeforePageOpenFunc(null);
    }

    /// <summary>Of several active ones, the one added first counts.</summary>
    public static void AddRule<T>(IBasePageOpenRule rule) where T : BasePage => RulesOf(typeof(T)).Add(rule);
    public static void RemoveRule<T>(IBasePageOpenRule rule) where T : BasePage => RulesOf(typeof(T)).Remove(rule);

    /// <summary>Dives into the house while the curtain falls.</summary>
    public static Task FadeInBeforeStory()
    {
        Sounds.Home.location_move.PlaySound();
        return Task.WhenAll(Fade.Show(1, showProgress: false, splashSpriteId: null), CameraZoomManager.DoZoomInBeforeStory());
    }

    private static List<IBasePageOpenRule> RulesOf(Type page) => Rules.TryGetValue(page, out var rules) ? rules : Rules[page] = [];
}
