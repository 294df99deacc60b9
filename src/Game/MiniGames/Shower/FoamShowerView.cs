/*
 * Keeps a fixed pool of foam patches, one for each picture, paired by index. Washing starts a
 * patch in the next slot, OnUpdate ages it, moves its picture and switches it off, and a finished
 * wash shortens the lives that remain. Init must run first, because it creates the slots.
 * IsCompleted keeps its initial true, so this view does not hold up the end of the game.
 */
namespace Lumora.MiniGames;

/// <summary>Foam that appears behind the washcloth, stays for a while and slides off.</summary>
public sealed class FoamShowerView : BaseShowerView
{
    private struct Patch
    {
        /// <summary>
        /// Life is the age at which the patch begins to slide off; it disappears SlideTime later.
        /// </summary>
        public float Age, Life, Size;
        public Vector2 Place;
        public bool IsOn;
    }

    private const float SwellTime = 0.3f, SlideTime = 0.6f, Slide = 1.6f, ShortestLife = 1, LongestLife = 2.2f, Nearest = 1.3f;

    [Stored] private ShowerWashArea _washArea = null!;
    /// <summary>The pictures of the foam. Their parent must lie exactly as the parent of the washed area does.</summary>
    [Stored] private List<SpriteRenderer> _pictures = [];

    private Patch[] _patches = [];
    private int _next;

    public override void Init()
    {
        _patches = new Patch[_pictures.Count];
        foreach (var picture in _pictures)
            picture.Object.SetActive(false);
    }

    public override void ProgressChanged(float progress)
    {
        if (progress < 1)
            return;
        // The water rinses the foam off, from the top down.
        for (var i = 0; i < _patches.Length; i++)
            _patches[i].Life = Math.Min(_patches[i].Life, _patches[i].Age + Math.Max(0, 0.5f - _patches[i].Place.Y * 0.05f));
    }

    protected override void OnEnable() => _washArea.Washed += OnWashed;
    protected override void OnDisable() => _washArea.Washed -= OnWashed;

    protected override void OnUpdate()
    {
        for (var i = 0; i < _patches.Length; i++)
        {
            // Patch is a struct, so without the reference the new age would be written to a copy
            // and lost.
            ref var patch = ref _patches[i];
            if (!patch.IsOn)
                continue;
            patch.Age += Clock.Delta;
            // Stays 0 until Age reaches Life, then rises to 1. With a Life of 1 and an Age of 1.3
            // it is 0.5; squared, that gives a quarter less size and a drop of 0.4.
            var leaving = Math.Clamp((patch.Age - patch.Life) / SlideTime, 0, 1);
            var size = Eases.OutBack(Math.Min(1, patch.Age / SwellTime)) * (1 - leaving * leaving) * patch.Size;
            _pictures[i].Transform.LocalScale = new(size, size, 1);
            _pictures[i].Transform.SetLocalPositionXY(patch.Place - new Vector2(0, Slide * leaving * leaving));
            if (leaving < 1)
                continue;
            patch.IsOn = false;
            _pictures[i].Object.SetActive(false);
        }
    }

    private void OnWashed(ShowerWashArea.WashPoint point)
    {
        var place = _washArea.LocalPosition2D + point.Position;
        foreach (var patch in _patches)
            if (patch.IsOn && Vector2.DistanceSquared(patch.Place, place) < Nearest * Nearest)
                return;
        // Slots are used in turn. If the next one is still on, no foam is added, even if another
        // slot is free. The length is tested first, as an empty array has no slot to read.
        if (_patches.Length == 0 || _patches[_next].IsOn)
            return;
        _patches[_next] = new() { IsOn = true, Place = place, Life = Chance.Range(ShortestLife, LongestLife), Size = Chance.Range(0.6f, 0.95f) };
        // Starts at zero, so the picture does not appear at its previous size before the next
        // update.
        _pictures[_next].Transform.LocalScale = new(0, 0, 1);
        _pictures[_next].Object.SetActive(true);
        _next = (_next + 1) % _patches.Length;
    }
}
