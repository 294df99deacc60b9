/*
 * On waking, the component paints fog and drops into a render texture and shows it through the
 * fog's sprite. Pressing and holding then erase round stamps along the line from the last place to
 * the present one, and the sponge follows the pointer.
 */
namespace Lumora.Scenes;

/// <summary>Covers its sprite with fog, and removes it where the sponge has been.</summary>
public sealed class Wiper : Component, IHoldable
{
    private const int Side = 640;
    /// <summary>
    /// Width is in world units, Brush and Side in pixels. Side / Width, about 49 pixels to a unit,
    /// must be the same for the sprite and for PlaceOf, or the wiped spots miss the sponge.
    /// </summary>
    private const float Width = 13, Brush = 110;

    [Stored] private Transform _sponge = null!;
    [Stored] private SpriteRenderer _fog = null!;

    private readonly RenderTexture _picture = new(Side, Side);
    private Sprite _drop = null!;
    private Vector2 _last;

    public int Stamps { get; private set; }

    protected override void OnWake()
    {
        _drop = Resources.Load<Sprite>("UI/circle")!;
        _fog.Sprite = new(_picture, Side / Width);
        Graphics.Clear(_picture, new(0.93f, 0.97f, 1, 0.93f));
        for (var i = 0; i < 60; i++)
            Graphics.Paint(_picture, _drop, new(Chance.Range(0, Side), Chance.Range(0, Side)), new(Chance.Range(12, 50)), tint: new(1, 1, 1, 0.5f));
    }

    public void OnDown(InputPoint point)
    {
        // Without this reset the new stroke would be joined to the end of the previous one.
        _last = PlaceOf(point);
        OnHold(point);
    }

    public void OnHold(InputPoint point)
    {
        var (from, to) = (_last, PlaceOf(point));
        // Keeps stamps at most 22 pixels apart, a fifth of the brush. A move of 100 pixels gives 4
        // + 1 = 5 steps of 20; no move at all still gives one, so a plain press wipes too.
        var steps = (int)(Vector2.Distance(from, to) / (Brush / 5)) + 1;
        for (var i = 1; i <= steps; i++, Stamps++)
            Graphics.Paint(_picture, _drop, Vector2.Lerp(from, to, i / (float)steps), new(Brush), blend: Blend.Erase);
        _last = to;
        _sponge.SetPositionXY(point.WorldPosition.X, point.WorldPosition.Y);
    }

    public void OnRelease(InputPoint point) { }

    private Vector2 PlaceOf(InputPoint point)
    {
        var place = Transform.ToLocal(point.WorldPosition);
        // The local origin is the middle of the picture, so half a side is added: local (0, 0)
        // becomes pixel (320, 320).
        return new Vector2(place.X, place.Y) * (Side / Width) + new Vector2(Side / 2);
    }
}
