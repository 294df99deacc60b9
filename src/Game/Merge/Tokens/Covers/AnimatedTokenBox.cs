namespace Lumora.Merge;

/// <summary>A closed box that is drawn as an animated figure. It stands still until it bursts open.</summary>
public sealed class AnimatedTokenBox : BaseTokenBox
{
    private const string AnimationIdleName = "BoxIdle", AnimationOpenName = "BoxOpen";
    private const float BreakSoundDelay = 0.2f;

    [Stored] private SkeletonAnimation _animation = null!;
    /// <summary>The time from the start of the opening until the token comes out, in seconds.</summary>
    [Stored] private float _openingDuration;

    private int AnimationNumber => Variant % 3 + 1;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        base.Init(tokenData, gameController);
        _animation.ClearState();
        _animation.SetAnimation(0, AnimationIdleName + AnimationNumber, loop: false);
        _animation.Update(0);
        _animation.Enabled = false;
    }

    protected override async Task PlayOpening()
    {
        _animation.Enabled = true;
        _animation.SetAnimation(0, AnimationOpenName + AnimationNumber, loop: false);
        GameController.Grid.PlayEffect("BoxTearingVfx", Transform.Position - Vector3.UnitZ);
        DelayedCall.Run(this, BreakSoundDelay, static () => Sounds.Merge.m_box_break.PlaySound());
        await Wait.Seconds(_openingDuration, Alive);
    }
}
