using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>Gives the bites on the heroine's face the colours of every look that she puts on.</summary>
[Needs(typeof(NolaStageAnimation))]
public sealed class NolaSkinIniter : Component
{
    [Stored] private string[] _biteHeadSlots = [], _biteMouthSlots = [];

    private NolaStageAnimation _nolaStageAnimation = null!;

    protected override void OnWake()
    {
        _nolaStageAnimation = Get<NolaStageAnimation>()!;
        _nolaStageAnimation.NolaView.SkinSetted += OnSkinSetted;
    }

    private void OnSkinSetted()
    {
        Paint(SkinCategory.SkinTone, _biteHeadSlots);
        Paint(SkinCategory.Lips, _biteMouthSlots);
    }

    // A look without the colour leaves her as she is drawn, which is white.
    private void Paint(SkinCategory category, string[] slots) =>
        SkinModificationBuilder.ApplyColorToSlots(_nolaStageAnimation.Skeleton, SkinModificationBuilder.Current.GetColor(category) ?? Color.White, slots);
}
