using Engine;

namespace Velmoran.UI;

public sealed class CheckBox : Element, IClickable
{
    [Stored] private bool _value;
    /// <summary>The mark inside the box, which is shown while it is checked.</summary>
    [Stored] private SceneObject? _mark;

    /// <summary>Raised whenever the value is set, even to the same one.</summary>
    public event Action<bool>? Changed;

    public bool Value
    {
        get => _value;
        set
        {
            _value = value;
            ShowMark();
            Changed.Raise(value);
        }
    }

    public void OnClick() => Value = !Value;

    protected override void OnWake() => ShowMark();

    private void ShowMark()
    {
        if (_mark != null)
            _mark.SetActive(_value);
    }
}
