using Lumora.Merge;

namespace Lumora;

/// <summary>
/// At home the offers stand below the rooms bar and the settings. Over a board they hang from the awning on a board of
/// their own, and shrink with the stage: at the right end if no customer stands there, or over the stand of the
/// rewards, or in the next gap between two customers.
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
    /// <summary>On a tall screen the list hangs higher than the customers, and need not make way.</summary>
    [Stored] private float _height;
    /// <summary>What the list hangs on over a board.</summary>
    [Stored] private SceneObject _sign = null!;

    private bool _isOverBoard;
    private float _stageScale = 1;

    public void MoveTo(bool isOverBoard)
    {
        _isOverBoard = isOverBoard;
        _sign.SetActive(isOverBoard);
        Fit();
    }

    protected override void Fit(Rect area)
    {
        _stageScale = MergeStage.ScaleIn(area);
        Transform.LocalPosition = new(_isOverBoard ? _overBoard : _atHome, Transform.LocalPosition.Z);
        Transform.SetLocalScaleXY(_isOverBoard ? _boardScale * _stageScale : _homeScale);
        if (_isOverBoard)
            Transform.SetLocalPositionX(FindPlace());
    }

    protected override void OnLateUpdate()
    {
        if (!_isOverBoard)
            return;
        var (x, step) = (Transform.LocalPosition.X, Speed * Clock.Delta);
        var way = FindPlace() - x;
        if (way != 0)
            Transform.SetLocalPositionX(Math.Abs(way) <= step ? x + way : x + Math.Sign(way) * step);
    }

    private float FindPlace()
    {
        var (right, distance) = (_overBoard.X, _distanceToFace * _stageScale);
        if (GameService.CurrentGameContainer.GameController is not { } board || board == null || board.GetMechanics<TasksMechanics>() is not { TaskList: { } strip } orders || strip == null)
            return right;

        var gap = FindGap(strip, right, distance);
        if (gap == right || orders.RewardsBlock is not { } stand || stand == null)
            return gap;
        var overStand = stand.Transform.Position.X;
        return overStand > -right && FindGap(strip, overStand, distance) == overStand ? overStand : gap;
    }

    /// <summary>The first place from x to the left where no face is in the way.</summary>
    private float FindGap(TaskList strip, float x, float distance)
    {
        var bottom = Transform.Position.Y - _height * Transform.LocalScale.Y;
        // From right to left, as the strip keeps them.
        for (var i = strip.Count - 1; i >= 0; i--)
        {
            if (strip.Items[i] is BaseTaskListElement { HeadTop: var head } && head.Y > bottom && Math.Abs(x - head.X) < distance)
                x = head.X - distance;
        }
        return x;
    }
}
