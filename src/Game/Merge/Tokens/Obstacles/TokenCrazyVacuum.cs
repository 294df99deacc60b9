using Lumora.Tutorials;

namespace Lumora.Merge;

/// <summary>The obstacle that sucks in a bubble whose time is up, and sneezes waste into its cell.</summary>
public sealed class TokenCrazyVacuum : TokenObstacle
{
    /// <summary>The time from the start of the animation until the vacuum sucks in the bubble, in seconds.</summary>
    private const float SuckTime = 2;
    /// <summary>The time from the start of the animation until the vacuum sneezes out waste, in seconds.</summary>
    private const float SneezeTime = 4.2f;
    /// <summary>The time from the start of the animation until the vacuum is idle again, in seconds.</summary>
    private const float EndTime = 8;

    public override bool IsActivatingSuitable(Cell cell) => base.IsActivatingSuitable(cell) && Wrapper.DragEnabled
        && cell.TokenWrapper is { TokenData.Modifier: BubbleTokenModifier, Token: TokenBubble { IsTaught: true } } && TutorialController.IsStepCompleted(TutorialId.Bubble);

    protected override async Task Act(Cell cell, ObstacleWasteParam waste)
    {
        var bubble = cell.TokenWrapper!;
        ((TokenBubble)bubble.Token).StopCountdown();
        using var busy = new HolderHold(Wrapper);
        using var held = new HolderHold(bubble);
        if (GameController.SelectedToken == bubble)
            GameController.SelectedToken = null;
        Perform("Take").Forget();

        await Wait.Seconds(SuckTime, Alive);
        if (held.IsIntact)
            bubble.MoveTo(BoneFollower.Position, Vector3.Zero, null);
        await Wait.Seconds(SneezeTime - SuckTime, Alive);
        if (held.IsIntact)
            LeaveWaste(bubble, waste);
        await Wait.Seconds(EndTime - SneezeTime, Alive);
    }

    private void LeaveWaste(TokenWrapper bubble, ObstacleWasteParam waste)
    {
        var data = waste.CreateData();
        if (waste.HasBubble)
            data.PushModifier(new DustBubbleTokenModifier { PopTime = Clock.UtcNow.TrimMilliseconds().AddSeconds(waste.BubbleLifetime), TotalTime = waste.BubbleLifetime });
        SpendCharge(0);
        Grid.Replace(bubble, data, BoneFollower.Position);
    }
}
