namespace Lumora.MiniGames;

/// <summary>
/// The soot on Nola. A smudge fades where the player rubs, and the water takes what is left. One smudge always stays until then, so that
/// she does not look clean too early. Whoever rubs at that one washes Nola elsewhere, too, and so gets to the end.
/// </summary>
public sealed class SootShowerView : BaseShowerView
{
    private sealed class Smudge(Bone bone, Slot slot)
    {
        public readonly Bone Bone = bone;
        public readonly Slot Slot = slot;
        public float Dirt = 1, Shown = 1;
    }

    /// <summary>How many rubs remove a smudge.</summary>
    private const int Rubs = 30;
    /// <summary>How far from the washcloth a smudge still fades, in units of the washed area. It is large, so that they are easy to hit.</summary>
    private const float Reach = 1.1f;
    private const float FadeSpeed = 6;
    /// <summary>The least opacity of a smudge that needs further rubs, so that it can still be seen.</summary>
    private const float Faintest = 0.4f;
    /// <summary>The pitches of the sounds for removed smudges, in semitones: C, D, E, G and A. Each one sounds a step higher.</summary>
    private static readonly int[] Scale = [0, 2, 4, 7, 9];

    [Stored] private ShowerWashArea _washArea = null!;
    [Stored] private SkeletonAnimation _skeleton = null!;
    /// <summary>The names of the smudges. Each is the name of a slot, and of the bone on which the slot lies.</summary>
    [Stored] private string[] _smudges = [];
    /// <summary>The smudges that the foam covers, and thereby removes.</summary>
    [Stored] private string[] _underFoam = [];
    /// <summary>The progress at which the foam removes the smudges that it covers.</summary>
    [Stored] private float _foamReaches = 0.5f;
    /// <summary>The effect that is shown where a smudge has been removed.</summary>
    [Stored] private ParticleSystem? _shine;
    [Stored] private SoundClip? _soundShine;

    /// <summary>When the smudges appear, in seconds after the loading screen has begun to disappear.</summary>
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

    // The colours are set in each frame, because a new look resets the slots.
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
        // Area, washcloth and figure have the same scale on the screen.
        var (world, reach) = (_washArea.Transform.ToWorld(new(place, 0)).AsVector2(), Reach * _washArea.Transform.WorldScale.X);
        foreach (var smudge in _all)
        {
            if (smudge.Dirt <= 0 || Vector2.DistanceSquared(PlaceOf(smudge), world) > reach * reach)
                continue;
            if (smudge.Dirt > 1.5f / Rubs)
                smudge.Dirt -= 1f / Rubs;
            else if (Array.Exists(_all, other => other != smudge && other.Dirt > 0 && !IsUnderFoam(other)))
                Shine(smudge);
            else
                _washArea.RubNearest(place);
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
