/*
 * One table ties each key to its help text and its deed. OnUpdate runs the deeds, Draw lists the
 * texts on screen, and Keys lets a scene press them in the same order, so a new entry needs no
 * change elsewhere. The fades remember where they are heading in two fields, which the entries
 * flip between 0 and 1.
 */
using Velmoran.AssetManagement;

namespace Lumora.Scenes;

/// <summary>Lists what each key does, and does it.</summary>
public sealed class FadesTable : Component
{
    private const int LineHeight = 24;

    [Stored] private FadeGroup _group = null!;
    [Stored] private FadeGroup _banner = null!;
    [Stored] private Image _image = null!;
    [Stored] private Text _text = null!;
    [Stored] private SkeletonAnimation _bell = null!;
    [Stored] private TexturesMerger _merger = null!;

    private readonly (Key Key, string Text, Action Do)[] _keys;
    /// <summary>
    /// These hold the target of the last fade, not what is seen at the moment, so a second press
    /// halfway turns the fade around.
    /// </summary>
    private float _alpha = 1, _bannerAlpha = 1;

    /// <summary>
    /// The stored fields are not filled yet when this runs. That does no harm, as the entries read
    /// them only when a key is pressed.
    /// </summary>
    public FadesTable() => _keys =
    [
        (Key.P, "P  punch", () => _image.Transform.Change()),
        (Key.S, "S  shake", () => _image.Transform.DoShake(new(1, 0), 0.6f, 6)),
        (Key.J, "J  jolt", () => _image.Transform.DOShakePositionXY(0.6f, 0.5f)),
        (Key.I, "I  another picture", () => _image.CrossFade(Icon(_image.Sprite == Icon("gem") ? "energy" : "gem"), 0.6f)),
        (Key.T, "T  other words", () => _text.CrossFade(_text.Value == "Fresh tea" ? "Fresh coffee" : "Fresh tea", 0.6f)),
        (Key.C, "C  another colour", () => _text.CrossFade(_text.Value, 0.6f, newColor: new(0.1f, 0.5f, 0.5f))),
        (Key.R, "R  ring the bell, then punch it", () => Ring().Forget()),
        (Key.N, "N  fade the nested group", () => _banner.Fade(_bannerAlpha = 1 - _bannerAlpha, 1, FadeElements.All)),
        (Key.F, "F  fade all", () => _group.Fade(_alpha = 1 - _alpha, 1, FadeElements.All)),
        (Key.G, "G  show all at once", () => _group.SetAlpha(_alpha = 1)),
        (Key.M, "M  paint three pictures into one", Merge),
        (Key.L, "L  low storage", () => new NativeLowStorageSpaceResolver().GetResolve().Forget()),
        (Key.U, "U  update banner", () => ShowBanner().Forget()),
        (Key.V, "V  frame rate", () => FpsMeter.Show = !FpsMeter.Show),
    ];

    /// <summary>
    /// The order counts for whoever presses them all: F starts to fade everything out, and G after
    /// it brings everything back.
    /// </summary>
    public IEnumerable<Key> Keys => _keys.Select(k => k.Key);

    /// <summary>
    /// Fills the merged picture at the start, without waiting for the M key.
    /// </summary>
    protected override void OnStart() => Merge();
    /// <summary>
    /// Subscribed only while enabled; OnDisable must take away the same handler, or the list would
    /// still be drawn, and twice after the next enabling.
    /// </summary>
    protected override void OnEnable() => Overlay.Drawing += Draw;
    protected override void OnDisable() => Overlay.Drawing -= Draw;

    protected override void OnUpdate()
    {
        // Keys that go down in the same frame all act, in the order of the table.
        foreach (var (key, _, what) in _keys)
            if (Input.WentDown(key))
                what();
    }

    private static Sprite Icon(string name) => Resources.Load<Sprite>($"Icons/{name}")!;

    private async Task Ring()
    {
        // The punch waits for the ringing to end, and only then does the idle loop take over
        // again.
        await _bell.Play("Ring", Alive);
        _bell.Transform.Change();
        _bell.SetAnimation(0, "Idle", true);
    }

    private void Merge() => _merger.Merge([new(new(0.5f), 1, Icon("league_golden")), new(new(0.5f), 0.5f, Icon("gem")), new(new(0.75f, 0.25f), 0.4f, Icon("star"))]);

    private static async Task ShowBanner()
    {
        // The asset system must be ready before anything can be made from an address.
        await Assets.InitializeAsync();
        var banner = await Assets.InstantiateAsync<AndroidGameUpdateView>(AndroidGameUpdateManager.AssetAddress, null, Game.Running);
        await banner!.DoShow(null);
    }

    private void Draw()
    {
        // Lines are counted from the bottom edge: with 14 entries the first lies at height - 360
        // and the last at height - 48, whatever the screen's size.
        for (var i = 0; i < _keys.Length; i++)
            Overlay.Label(new(20, Screen.Height - (_keys.Length - i + 1) * LineHeight, Screen.Width, LineHeight), _keys[i].Text, 18, new(0.3f, 0.1f, 0.2f));
    }
}
