using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>
/// The script of the fun run, in which the ground shakes under Gus. An answer that puts Nola into the duck costume also takes it off, so no replay
/// finds her in it.
/// </summary>
public sealed class EpisodeScene_1_1 : DefaultEpisodeScene
{
    private const string CostumeEvent = "Naruto";

    [Stored] private Park1Hulk _hulk = null!;
    [Stored] private Transform _shakeContainer = null!;
    [Stored] private SkinSetData _narutoSkinData = null!;
    [Stored] private VfxUtils.BaseVfxData _beeHits = new(), _woodParts = new(), _hornParticles = new(), _hulkJumpDust = new(), _hulkWalkDust = new();
    /// <summary>The particles of the droplets. A scene event plays them, and not this script.</summary>
    [Stored] private VfxUtils.BaseVfxData _droplets = new();

    private SkinModificationBuilder _narutoSkinBuilder = new(), _initialSkinBuilder = new();
    private bool _useNarutoSkin;

    protected override List<VfxUtils.BaseVfxData> Vfxs => [_beeHits, _woodParts, _hornParticles, _hulkJumpDust, _hulkWalkDust, _droplets];

    private Park1Nola? Park1Nola => Nola as Park1Nola;

    public override void Init(EpisodeConfig? baseStory, int startStageIndex)
    {
        base.Init(baseStory, startStageIndex);
        _hulk.Jump -= OnHulkJump;
        _hulk.Jump += OnHulkJump;
        _hulk.Step -= OnHulkStep;
        _hulk.Step += OnHulkStep;
        _useNarutoSkin = true;
    }

    // The looks are made only now, because the player has only just chosen Nola's outfit.
    public override Task Intro1()
    {
        Park1Nola?.SaveSkin();
        _initialSkinBuilder = SkinModificationBuilder.Current.Copy();
        _narutoSkinBuilder = _initialSkinBuilder.Copy();
        _narutoSkinData.ApplyTo(_narutoSkinBuilder);
        Nola!.NolaView.PreloadSkin(_narutoSkinBuilder).Forget();
        return base.Intro1();
    }

    public override void PreRestart1()
    {
        Park1Nola?.ResetColor();
        base.PreRestart1();
    }

    public override Task ActionL1(Action? action)
    {
        _woodParts.Play();
        _beeHits.Play();
        return base.ActionL1(action);
    }

    public override void PreRestart2()
    {
        Park1Nola?.ResetColor();
        base.PreRestart2();
    }

    public override Task ActionL2(Action? action)
    {
        _hornParticles.Play();
        return base.ActionL2(action);
    }

    public override void PreRestart3()
    {
        Park1Nola?.ResetColor();
        base.PreRestart3();
    }

    public override Task ActionL3(Action? action)
    {
        EpisodeDelayedCall(6.5f, () => Park1Nola?.DoHulkColor());
        return base.ActionL3(action);
    }

    protected override void OnNolaSkeletonEvent(string eventName)
    {
        if (eventName != CostumeEvent)
            return;
        Nola!.NolaView.SetSkin(_useNarutoSkin ? _narutoSkinBuilder : _initialSkinBuilder, useHeadVfx: true, useBodyVfx: true, useClothVfx: true).Forget();
        _useNarutoSkin = !_useNarutoSkin;
    }

    private void OnHulkJump()
    {
        _hulkJumpDust.Play();
        Shake(0.75f, 1.5f, 5);
    }

    private void OnHulkStep()
    {
        _hulkWalkDust.Play();
        Shake(0.5f, 1, 3);
    }

    /// <summary>Shakes the ground. The last shake may not have settled yet.</summary>
    private void Shake(float height, float seconds, float phases)
    {
        _shakeContainer.KillTweens();
        _shakeContainer.DoShakeFrom(Vector2.Zero, new(0, height), seconds / TimeScale, phases);
    }
}
