/*
 * Paints the lips at stage events, either in the entry's own colour or in the one remembered from
 * the current look.
 */
using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>Colours Nola's lips, and gives them back the colour of her look.</summary>
public sealed class LipsBeeDrawer : BaseEpisodeEvent<LipsBeeDrawer.LipsDrawExecutionState>
{
    public sealed class LipsDrawExecutionState : EpisodeExecutionState
    {
        [Stored] private bool _isDrawState;
        [Stored] private Color _beeColor = new(0.51f, 0.68f, 0.19f);

        public bool IsDrawState => _isDrawState;
        public Color BeeColor => _beeColor;
    }

    [Stored] private SkeletonAnimation _nolaSkeletonAnimation = null!;

    /// <summary>
    /// Read once at the start, so painting the figure later does not change what is restored; white
    /// stands in when the look has no lip colour.
    /// </summary>
    private Color _defaultLipsColor;

    protected override void OnStart() => _defaultLipsColor = SkinModificationBuilder.Current.GetColor(SkinCategory.Lips) ?? Color.White;

    protected override void Execute(LipsDrawExecutionState entry) =>
        SkinModificationBuilder.ApplyLipsColor(_nolaSkeletonAnimation, entry.IsDrawState ? entry.BeeColor : _defaultLipsColor);
}
