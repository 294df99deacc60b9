namespace Lumora.Tutorials;

/// <summary>A hint in which the hand presses one thing.</summary>
/// <param name="below">How far below the target the hand points, so that a label stays readable. In units of the world.</param>
public sealed class DoPointAction(Transform target, float below = 0) : BaseSoftTutorialAction
{
    public Transform Target => target;

    public override void RunAction() => DoHandPoint(target, below);
}

/// <summary>A hint in which the hand presses several things in turn, for a free choice between them.</summary>
public class DoPointManyAction(Transform container, params Transform[] targets) : BaseSoftTutorialAction
{
    public Transform[] Targets => targets;

    public override void RunAction() => DoHandPointMany(container, targets);
}

/// <summary>A hint in which the hand presses the cards of a room's task in turn.</summary>
public sealed class DoPointDecorAction(Transform container, params Transform[] targets) : DoPointManyAction(container, targets);

/// <summary>A hint in which the hand drags one thing onto another.</summary>
public sealed class DoDragAction(Transform container, Transform from, Transform to) : BaseSoftTutorialAction
{
    public Transform From => from;
    public Transform To => to;

    public override void RunAction() => DoHandDrag(container, from, to);
}
