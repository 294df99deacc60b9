namespace Lumora.MiniGames;

/// <summary>
/// The soot on her. A smudge fades under the washcloth wherever the player moves it, and the water takes what is left. One
/// stays until then, so that she never looks clean too early.
/// </summary>
public sealed class SootShowerView : BaseShowerView
{
    private sealed class Smudge(Bone bone, Slot slot)
    {
        public readonly Bone Bone = bone;
        public readonly Slot Slot = slot;
        public float Dirt = 1, Shown = 1;
    }

    /// <summary>So many rubs take a smudge away.</summary>
    private const int Rubs = 30;
    /// <summary>Units in which the cloth reaches it. More than the net's points: what is seen is easily hit.</summary>
    private const float Reach = 1.1f;
    private const float FadeSpeed = 6;
    /// <summary>Whatever wants another rub can still be seen.</summary>
    private const float Faintest = 0.4f;
    /// <summary>C D E G A: each clean place sounds a step higher.</summary>
    private static readonly int[] Scale = [0, 2, 4, 7, 9];

    [Stored] private ShowerWashArea _washArea = null!;
    [Stored] private SkeletonAnimation _skeleton = null!;
    /// <summary>Slots on bones of the same name.</summary>
    [Stored] private string[] _smudges = [];
    /// <summary>Those that the foam covers, and so takes.</summary>
    [Stored] private string[] _underFoam = [];
    /// <summary>The progress at which it reaches them.</summary>
    [Stored] private float _foamReaches = 0.5f;
    /// <summary>Where skin shines again.</summary>
    [Stored] private ParticleSystem? _shine;
    [Stored] private SoundClip? _soundShine;

    /// <summary>Seconds after the curtain has begun to rise.</summary>
    [Stored] private float _comesAfter;

    private Smudge[] _all = [];
    private float _comesIn;

    public override void Init()
    {
        var skeleton = _skeleton.Skeleton;
        _all = [.. _smudges.Select(name => (Bone: skeleton.FindBone(name), Slot: skeleton.FindSlot(name)))
            .Where(static found => found is { Bone: not null, Slot: not null }).Select(static found => new Smudge(found.Bone!, found.Slot!))];
        _comesIn = 0;
    }

    public override Task Open()
    {
        _comesIn = _comesAfter;
        foreach (var smudge in _all)
            smudge.Shown = 0;
        return Task.CompletedTask;
    }

    public override void ProgressChanged(float progress)
    {
        foreach (var smudge in _all)
            if (progress >= 1 || (progress >= _foamReaches && IsUnderFoam(smudge)))
                smudge.Dirt = 0;
    }

    protected override void OnEnable() => _washArea.Rubbed += OnRubbed;
    protected override void OnDisable() => _washArea.Rubbed -= OnRubbed;

    // Each frame, as a new look puts the slots back.
    protected override void OnUpdate()
    {
        _comesIn -= Clock.Delta;
        foreach (var smudge in _all)
        {
            if (_comesIn <= 0)
                smudge.Shown += Math.Clamp((smudge.Dirt > 0 ? float.Lerp(Faintest, 1, smudge.Dirt) : 0) - smudge.Shown, -FadeSpeed * Clock.Delta, FadeSpeed * Clock.Delta);
            smudge.Slot.Color = smudge.Slot.Color with { A = smudge.Shown };
        }
    }

    private void OnRubbed(Vector2 place)
    {
        // All of it stands in one size on the screen.
        var (world, reach) = (_washArea.Transform.ToWorld(new(place, 0)).AsVector2(), Reach * _washArea.Transform.WorldScale.X);
        foreach (var smudge in _all)
        {
            if (smudge.Dirt <= 0 || Vector2.DistanceSquared(PlaceOf(smudge), world) > reach * reach)
                continue;
            if (smudge.Dirt > 1.5f / Rubs)
                smudge.Dirt -= 1f / Rubs;
            else if (Array.Exists(_all, other => other != smudge && other.Dirt > 0 && !IsUnderFoam(other)))
                Shine(smudge);
        }
    }

    private bool IsUnderFoam(Smudge smudge) => _underFoam.Contains(smudge.Slot.Data.Name);

    private void Shine(Smudge smudge)
    {
        smudge.Dirt = 0;
        HapticType.MediumImpact.Vibrate();
        var step = _all.Count(static smudge => smudge.Dirt <= 0) - 1;
        if (_soundShine.PlaySound() is { } sound)
            sound.AudioSource.Pitch = MathF.Pow(2, (Scale[step % Scale.Length] - 5 + 12 * (step / Scale.Length)) / 12f);
        if (_shine == null)
            return;
        _shine.Transform.SetPositionXY(PlaceOf(smudge));
        _shine.Play();
    }

    private Vector2 PlaceOf(Smudge smudge) => _skeleton.Transform.ToWorld(new(smudge.Bone.Position, 0)).AsVector2();
}
