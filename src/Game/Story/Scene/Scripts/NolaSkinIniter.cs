using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>Gives the insect bites on Nola's face the colours of every look that she puts on during an episode.</summary>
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

    /// <summary>Gives slots the colour of a category of the current look. A look without that colour leaves them white, as they are drawn.</summary>
    private void Paint(SkinCategory category, string[] slots) =>
        SkinModificationBuilder.ApplyColorToSlots(_nolaStageAnimation.Skeleton, SkinModificationBuilder.Current.GetColor(category) ?? Color.White, slots);
}
