using Engine;

namespace Velmoran.UI;

/// <summary>The knob of a toggle.</summary>
public sealed class ToggleIndicator : Element
{
    [Stored] private string _onStateSpriteName = "", _offStateSpriteName = "";

    /// <summary>The knob's width in the toggle's own units.</summary>
    public float SizeX;

    private FlatBaseSprite? _sprite;

    public bool ActiveState
    {
        set
        {
            if (_onStateSpriteName.Length > 0 && _offStateSpriteName.Length > 0)
                (_sprite ??= Get<FlatBaseSprite>()!).SetSprite(value ? _onStateSpriteName : _offStateSpriteName);
        }
    }

    public void MoveTo(float x)
    {
        LocalPosition = LocalPosition with { X = x };
        ActiveState = x >= 0;
    }

    /// <summary>Moves the knob with the finger, as far as the toggle reaches.</summary>
    public void SetPosition(Toggle toggle, float delta) =>
        LocalPosition = LocalPosition with { X = delta.Clamp(toggle.LeftBorder, toggle.RightBorder) };
}
