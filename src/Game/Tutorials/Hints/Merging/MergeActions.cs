namespace Lumora.Tutorials;

/// <summary>The pair of the <see cref="MergeHintController"/> leans towards each other.</summary>
public class DoMergeAction(Transform container) : BaseSoftTutorialAction
{
    protected Transform Container => container;

    public override void RunAction() => MergeHintController.DoHint();

    public override void Stop()
    {
        base.Stop();
        MergeHintController.Stop();
    }
}

/// <summary>And a hand drags the one onto the other.</summary>
public sealed class DoMergeActionWithHand(Transform container) : DoMergeAction(container)
{
    public override void RunAction()
    {
        base.RunAction();
        DoHandDrag(Container, MergeHintController.TokenA!.Transform, MergeHintController.TokenB!.Transform);
    }
}
