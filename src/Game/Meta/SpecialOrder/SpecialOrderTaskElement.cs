using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>The view of the missing cat's poster on the order strip.</summary>
public sealed class SpecialOrderTaskElement : PopupTaskElement
{
    public const string PoolKey = "SpecialOrderTaskElement";

    public override float VisibilityLevel => 9;
    protected override int BadgeValue => 1;

    public override void OnClick() => PopupManager.Open<SpecialOrderPopup>(null, closeLast: false);
}
