namespace Lumora.Tutorials;

/// <summary>A hand that presses one thing.</summary>
/// <param name="below">So much lower, where there is something to read.</param>
public sealed class DoPointAction(Transform target, float below = 0) : BaseSoftTutorialAction
{
    public Transform Target => target;

    public override void RunAction() => DoHandPoint(target, below);
}

/// <summary>A hand that visits several things, any of which will do.</summary>
public class DoPointManyAction(Transform container, params Transform[] targets) : BaseSoftTutorialAction
{
    public Transform[] Targets => targets;

    public override void RunAction() => DoHandPointMany(container, targets);
}

/// <summary>The same for the cards of a room.</summary>
public sealed class DoPointDecorAction(Transform container, params Transform[] targets) : DoPointManyAction(container, targets);

/// <summary>A hand that drags one thing onto another.</summary>
public sealed class DoDragAction(Transform container, Transform from, Transform to) : BaseSoftTutorialAction
{
    public Transform From => from;
    public Transform To => to;

    public override void RunAction() => DoHandDrag(container, from, to);
}
