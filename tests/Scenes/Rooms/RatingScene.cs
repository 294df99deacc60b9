/*
 * Shows a room's rating in a large row and a small bar, and changes both through buttons. Build
 * starts them empty; a button calls Rate, which gives both the same share of the full three stars.
 * Play taps three of the four looks and compares the row's progress with the stars expected.
 */
using Lumora.House;

namespace Lumora.Scenes;

/// <summary>A room's stars for furniture of each style, large and small.</summary>
public sealed class RatingScene : TestScene
{
    private const int Most = 3;

    private RoomRatingView _row = null!;
    private StarsProgressBar _small = null!;

    public override async Task Play(Player player)
    {
        await _row.DoShow();
        // Goes from 3 stars down to 1, so the row must also lose stars.
        foreach (var (look, stars) in new[] { ("Grand", 3), ("Mixed", 2.5f), ("Mended", 1) })
        {
            await player.Tap($"Do {look}");
            // Rate doesn't wait for the effects, so the progress is read only when they have
            // ended.
            await Wait.Until(() => !_row.IsAnimationPlaying, Game.Running);
            Expect(_row.CurrentProgress * Most == stars, $"{stars} stars, not {_row.CurrentProgress * Most}");
        }
    }

    protected override void Build()
    {
        _row = Show("House/Progress/Rating", new(0, 4, 0)).Get<RoomRatingView>()!;
        _small = Show("House/Progress/SmallStars", new(0, 1, 0)).Get<StarsProgressBar>()!;
        foreach (var (i, (look, stars)) in new[] { ("Mended", 1), ("Seaside", 2), ("Mixed", 2.5f), ("Grand", 3) }.Index())
            AddButton(look, new(i * 3.9f - 5.85f, -6, 0), () => Rate(stars));
        _row.MaxRating = Most;
        _row.ApplyInstantly();
        _small.SetValue(0, Most);
    }

    private void Rate(float stars)
    {
        // Progress is a share of the whole: 2.5 stars are 2.5 / 3, about 0.83. It is set first,
        // and the next call shows it.
        _row.Progress = stars / Most;
        _row.ApplyWithEffects(new(0, -3, 0), LayerHelper.Page).Forget();
        _small.SetValue(stars / Most, Most);
    }
}
