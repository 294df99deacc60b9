using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>
/// Shows which part of the list around it is in view, and moves the list. It hides while everything fits. Its value grows to the right or upwards, so
/// beside a vertical list the bar is turned upside down. The list does not react to a finger on its scroll bar.
/// </summary>
[Needs(typeof(BoxCollider2D))]
public sealed class ScrollBar : BaseSlider, IScrollable, IParentControlDetectionBlocker
{
    private ListView? _listView;
    private float _oldNormalisedPosition;

    public override Vector2 Size => BoxCollider!.Size;
    public override Vector2 ActiveSize => Handle != null ? Size - Handle.Size : Size;

    public void OnScroll(Vector2 scrollDelta)
    {
        if (_listView != null)
            _listView.OnScroll(scrollDelta);
    }

    protected override void OnWake()
    {
        _listView = Object.Parent?.Get<ListView>();
        if (_listView == null)
            return;
        _listView.Items.Changed += OnListChanged;
        OnListChanged();
    }

    protected override void OnUpdate()
    {
        if (_listView == null || _listView.ContainerNormalizedPosition == _oldNormalisedPosition)
            return;
        _oldNormalisedPosition = _listView.ContainerNormalizedPosition;
        Value = _oldNormalisedPosition;
    }

    protected override void OnDestroy()
    {
        if (_listView is not null)
            _listView.Items.Changed -= OnListChanged;
    }

    protected override float ValueOnChange(float value)
    {
        value = value.Clamp01();
        if (Handle != null)
        {
            PlaceHandle(value);
            _listView?.SetContainerNormalizedPosition(value);
        }
        return value;
    }

    private void OnListChanged()
    {
        if (Handle == null || !Handle.AdaptiveSize)
            return;
        var (content, length) = (_listView!.ContentLength, Along(Size));
        Object.SetActive(content > length);
        Handle.UpdateSize(content > length ? length * length / content : length, Type);
        PlaceHandle(Value);
    }
}
