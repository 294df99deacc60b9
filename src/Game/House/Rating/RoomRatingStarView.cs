/*
 * Fills one star of a rating row, with the reachable share on the back image and the reached share
 * on the front. The front share is remembered because DoShow fills up to it from zero.
 */
namespace Lumora.House;

public sealed class RoomRatingStarView : Component
{
    [Stored] private Image _imageBack = null!, _imageFront = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    private float _fillFront;

    /// <summary>Shows how much of this star can be reached.</summary>
    public void SetMaxRate(float fillBack) => _imageBack.FillAmount = fillBack;

    /// <summary>
    /// At a rating of 2.5 the fourth star receives -0.5, which becomes 0.
    /// </summary>
    public void SetFill(float fillFront) => _imageFront.FillAmount = _fillFront = fillFront.Clamp01();

    /// <summary>Shows the star, which fills up while it appears.</summary>
    public Task DoShow(float delay) => Task.WhenAll(_animation.DoShow(delay), _imageFront.DOFillAmount(0, _fillFront, _fillFront * 0.3f).After(delay).Ended(Alive));

    public Task UpdateFill(float fillFront)
    {
        _fillFront = fillFront.Clamp01();
        return _imageFront.DOFillAmount(_fillFront, 0.2f).Ended(Alive);
    }

    public Task DoHide() => _animation.DoHide(0);
    public void Hide() => _animation.Hide();
}
