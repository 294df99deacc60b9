/*
 * Base for view tests, which gives every concrete view of the assembly a template, settings and a
 * path. The templates are made once per fixture, while settings, paths and most of Stage are set
 * afresh before each test. Tests then change single views with Set or SetGate, attach recorders
 * with Param or Listen, and read the common log through Told.
 */
using Engine;
using Trying;
using Velmoran.UI;

namespace Velmoran.Tests;

/// <summary>Tests with views that record what happens to them, and that have settings and templates of their own.</summary>
public abstract class ViewTest : UiTest
{
    /// <summary>
    /// Found by reflection, so a new test view needs no registration here. Abstract bases such as
    /// TestPopup are left out.
    /// </summary>
    private static readonly Type[] Views = [.. typeof(ViewTest).Assembly.GetTypes().Where(t => !t.IsAbstract && t.IsSubclassOf(typeof(View)))];

    /// <summary>
    /// PopupA, for example, gets Trials/PopupA with one component of type PopupA. Trials/Bare has
    /// no component at all.
    /// </summary>
    private readonly ContentFolder _content = new([.. Views.Select(v => ($"Trials/{v.Name}.template.json", $$"""{ "components": [{ "type": "{{v.Name}}" }] }""")), ("Trials/Bare.template.json", "{}")]);

    protected override GameOptions Options => _content.Options;

    /// <summary>
    /// Reading this empties the log, so a second read in the same assertion gives an empty string.
    /// </summary>
    protected static string Told => Stage.TakeTold();
    protected static int Blockers => Scene.FindAll<Blocker>().Count;

    [SetUp]
    public void ListViews()
    {
        Stage.IsQuick = true;
        Stage.Faults.Clear();
        Stage.Told.Clear();
        // Every view gets a new config, so settings that one test made do not reach the next.
        foreach (var view in Views)
            Set(view, """{ "_unloadOnClose": false }""");
        BasePage.TypePath = Paths<BasePage>();
        BasePopup.TypePath = Paths<BasePopup>();
        BaseMessageBox.TypePath = Paths<BaseMessageBox>();
    }

    [OneTimeTearDown]
    public void RemoveContent() => _content.Dispose();

    protected static void Set(Type view, string settings)
    {
        var config = new ViewConfig();
        Json.Overwrite(config, settings);
        ViewConfig.ConfigsMap[view] = config;
    }

    /// <summary>Creates parameters that record what becomes of the request.</summary>
    protected static ViewParam Param(string name) => Listen(new(), name);

    /// <summary>
    /// The handlers write to the log directly and not through Stage.Tell, so they set off no
    /// faults. The same object is returned, to be passed on in one expression.
    /// </summary>
    protected static ViewParam Listen(ViewParam param, string name)
    {
        param.Open += () => Stage.Told.Add($"{name}.Open");
        param.Opened += () => Stage.Told.Add($"{name}.Opened");
        param.Close += () => Stage.Told.Add($"{name}.Close");
        param.Closed += () => Stage.Told.Add($"{name}.Closed");
        param.Rejected += () => Stage.Told.Add($"{name}.Rejected");
        param.Dropped += () => Stage.Told.Add($"{name}.Dropped");
        return param;
    }

    /// <summary>
    /// These events are static and belong to the kind of view, not to one view. A second call while
    /// the first handlers are attached would record each event twice.
    /// </summary>
    protected static void Listen<T>() where T : RegisteredView<T>, IViewKind
    {
        RegisteredView<T>.OpenStart += v => Stage.Told.Add($"{v.Type.Name}.OpenStart");
        RegisteredView<T>.OpenComplete += v => Stage.Told.Add($"{v.Type.Name}.OpenComplete");
        RegisteredView<T>.CloseStart += v => Stage.Told.Add($"{v.Type.Name}.CloseStart");
        RegisteredView<T>.CloseComplete += v => Stage.Told.Add($"{v.Type.Name}.CloseComplete");
    }

    private static Dictionary<Type, string> Paths<T>() => Views.Where(v => v.IsSubclassOf(typeof(T))).ToDictionary(v => v, v => $"Trials/{v.Name}");

    /// <summary>A download gate that the test opens or shuts.</summary>
    public sealed class Gate : OpenAbilityBehaviour
    {
        /// <summary>
        /// Static because the settings name the gate only by its type, so the test has no instance
        /// to hold.
        /// </summary>
        public static TaskCompletionSource<bool> Answer { get; set; } = new();
        public override Task<bool> IsDownloaded() => Task.FromResult(false);
        public override Task<bool> TryDownload() => Answer.Task;
    }

    protected static void SetGate(Type view, out TaskCompletionSource<bool> answer)
    {
        // A new source each time, since a completed one cannot wait again. All gates share it, so
        // gating a second view replaces the answer that later calls for the first will get.
        Gate.Answer = answer = new();
        Set(view, """{ "_unloadOnClose": false, "_openAbilityBehaviour": { "$type": "ViewTest.Gate" } }""");
    }
}
