using Lumora.Merge;

namespace Lumora;

/// <summary>
/// At home the offers stand below the rooms bar and the settings. Over a board they hang on the wall behind the
/// customers, at the right end of it or in the next gap between two, and shrink with the board.
/// </summary>
public sealed class OfferListPlace : SafeAreaFit
{
    /// <summary>Units a second, when a customer needs the place.</summary>
    private const float Speed = 30;

    /// <summary>The middle of the list's upper edge. Over a board it is the place at the right end.</summary>
    [Stored] private Vector2 _atHome, _overBoard;
    [Stored] private float _homeScale, _boardScale;
    /// <summary>From the middle of a face to that of the list.</summary>
    [Stored] private float _distanceToFace;

    private bool _isOverBoard;
    private float _stageScale = 1;

    public void MoveTo(bool isOverBoard)
    {
        _isOverBoard = isOverBoard;
        Fit();
    }

    protected override void Fit(Rect area)
    {
        _stageScale = MergeStage.ScaleIn(area);
        Transform.LocalPosition = new(_isOverBoard ? _overBoard with { X = FindGap() } : _atHome, Transform.LocalPosition.Z);
        Transform.SetLocalScaleXY(_isOverBoard ? _boardScale * _stageScale : _homeScale);
    }

    protected override void OnLateUpdate()
    {
        if (!_isOverBoard)
            return;
        var (x, step) = (Transform.LocalPosition.X, Speed * Clock.Delta);
        var way = FindGap() - x;
        if (way != 0)
            Transform.SetLocalPositionX(Math.Abs(way) <= step ? x + way : x + Math.Sign(way) * step);
    }

    private float FindGap()
    {
        var (x, distance) = (_overBoard.X, _distanceToFace * _stageScale);
        if (GameService.CurrentGameContainer.GameController is not { } board || board == null || board.GetMechanics<TasksMechanics>() is not { TaskList: { } strip } || strip == null)
            return x;
        // From right to left, as the strip keeps them.
        for (var i = strip.Count - 1; i >= 0; i--)
        {
            if (strip.Items[i] is BaseTaskListElement { FaceX: var face } && Math.Abs(x - face) < distance)
                x = face - distance;
        }
        return x;
    }
}
