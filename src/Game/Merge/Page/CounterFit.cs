namespace Lumora.Merge;

/// <summary>
/// Lets the orders and their invitations use the whole counter: beside a board that has shrunk into a low screen there is
/// more of it, and orders would show on the far side of the invitations. It lies in the <see cref="MergeStage"/>.
/// </summary>
public sealed class CounterFit : SafeAreaFit
{
    /// <summary>As laid out for 9:16.</summary>
    private const float Width = 16;

    [Stored] private GameController _board = null!;
    [Stored] private Transform _left = null!, _right = null!, _invitations = null!;

    /// <summary>By which each side is longer than laid out.</summary>
    private float _gain;

    protected override void Fit(Rect area)
    {
        var gain = (area.Width / MergeStage.ScaleIn(area) - Width) / 2;
        var change = gain - _gain;
        if (Math.Abs(change) < 0.001f)
            return;
        _gain = gain;
        _left.SetLocalPositionX(_left.LocalPosition.X - change);
        _right.SetLocalPositionX(_right.LocalPosition.X + change);
        _invitations.SetLocalPositionX(_invitations.LocalPosition.X - change);
        if (_board.GetMechanics<TasksMechanics>() is { TaskList: { } strip } && strip != null)
            strip.Refit();
    }
}
