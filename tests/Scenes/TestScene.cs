using System.Reflection;

namespace Lumora.Scenes;

/// <summary>A part of the game that can be tried alone: by hand, with <c>dotnet run --project tests/Scenes -- NAME</c>, and by itself in the test
/// run. Its name is that of its class without "Scene".</summary>
public abstract class TestScene : IDisposable
{
    private static readonly Type[] All = [.. Assembly.GetExecutingAssembly().GetTypes().Where(t => t.IsSubclassOf(typeof(TestScene)) && !t.IsAbstract)];

    public static IEnumerable<string> Names => All.Select(t => t.Name.Replace("Scene", "")).Order(StringComparer.Ordinal);

    /// <summary>The game's own start, with this scene in place of the first one.</summary>
    public GameOptions Options => Content with
    {
        BeforeFirstScene = [TrialLessons.KnowAll, .. Startup.BeforeFirstScene],
        AfterFirstScene = [ShowCameras, .. Startup.AfterFirstScene, Build],
    };

    /// <summary>Options for the content: the shipped one and, below "Trials", that of tests/Content/Resources.</summary>
    protected virtual GameOptions Content => TrialContent.WithoutRemote;

    public static TestScene? Find(string? name) =>
        Array.Find(All, t => t.Name == $"{name}Scene") is { } type ? (TestScene)Activator.CreateInstance(type)! : null;

    /// <summary>The most seconds of game time that <see cref="Play"/> may take.</summary>
    public virtual double Limit => 60;

    /// <summary>Builds the scene. Cameras, input and blockers are already there.</summary>
    protected abstract void Build();

    /// <summary>What the player does in the test run. An error in the log fails it too.</summary>
    public virtual Task Play(Player player) => Wait.Seconds(1, Game.Running);

    public virtual void Dispose() => GC.SuppressFinalize(this);

    /// <summary>Creates the game's cameras. A scene with cameras of its own overrides this with an empty method.</summary>
    protected virtual void ShowCameras() => Resources.Load<SceneObject>("UI/Cameras")!.Copy();

    /// <summary>Creates a copy of a template on the page's layer.</summary>
    protected static SceneObject Show(string address, Vector3 place)
    {
        var thing = Resources.Load<SceneObject>(address)!.Copy();
        thing.SetLayer(LayerHelper.Page, withChildren: true);
        thing.Transform.Position = place;
        return thing;
    }

    /// <summary>Adds a button with this label, which the player finds as "Do LABEL".</summary>
    protected static SceneObject AddButton(string label, Vector3 place, Action action)
    {
        var button = Show("Toolkit/ButtonSmall", place);
        button.Name = $"Do {label}";
        button.GetBelow<Text>()!.Value = label;
        button.Get<BaseButton>()!.Click += action;
        return button;
    }

    protected static void OnClick(string button, Action action) =>
        Scene.FindAll<BaseButton>().First(b => b.Name == button).Click += action;

    protected static void Expect(bool condition, string what)
    {
        if (!condition)
            throw new InvalidOperationException($"Expected: {what}");
    }
}
