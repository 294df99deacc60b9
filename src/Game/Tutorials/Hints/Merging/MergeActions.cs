namespace Lumora.Tutorials;

/// <summary>A hint in which the pair of the <see cref="MergeHintController"/> leans towards each other.</summary>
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

/// <summary>A hint in which a pair leans towards each other, and the hand drags one token onto the other.</summary>
public sealed class DoMergeActionWithHand(Transform container) : DoMergeAction(container)
{
    public override void RunAction()
    {
        base.RunAction();
        DoHandDrag(Container, MergeHintController.TokenA!.Transform, MergeHintController.TokenB!.Transform);
    }
}
