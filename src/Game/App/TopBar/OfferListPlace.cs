using Lumora.Merge;

namespace Lumora;

/// <summary>At home the offers stand below the rooms bar and the settings. Over a board they fit between the shop button and the orders' cards, and shrink with those.</summary>
public sealed class OfferListPlace : SafeAreaFit
{
    /// <summary>The middle of the list's upper edge.</summary>
    [Stored] private Vector2 _atHome, _overBoard;
    [Stored] private float _homeScale, _boardScale;

    private bool _isOverBoard;

    public void MoveTo(bool isOverBoard)
    {
        _isOverBoard = isOverBoard;
        Fit();
    }

    protected override void Fit(Rect area)
    {
        Transform.LocalPosition = new(_isOverBoard ? _overBoard : _atHome, Transform.LocalPosition.Z);
        Transform.SetLocalScaleXY(_isOverBoard ? _boardScale * MergeStage.ScaleIn(area) : _homeScale);
    }
}
