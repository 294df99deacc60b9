/*
 * Points the hand in the outfit game according to the panel that is open. Clicks pause the hint,
 * while a change or the appearance of the confirm panel restarts it, and Choices then reads the
 * panels afresh. Subscribe, OnGoalShowed and UnSubscribe all go through Follow, which keeps the
 * Shown subscription on the panel of the game in use.
 */
using Lumora.MiniGames;

namespace Lumora.Tutorials;

/// <summary>The hints of the outfit game: the hand points at each look on offer, and at the end at the button that confirms the outfit.</summary>
public sealed class PickOutfitMiniGameSoftTutorial : BaseMiniGameSoftTutorial<PickOutfitMiniGame>
{
    private ConfirmOutfitPanel? _confirmPanel;

    public PickOutfitMiniGameSoftTutorial()
    {
        RestartOnInputDown = true;
        ActionsList = [Choices];
    }

    protected override Func<BaseSoftTutorialAction?>[] ActionsList { get; }

    protected override void Subscribe()
    {
        base.Subscribe();
        PickOutfitMiniGame.Clicked += Pause;
        PickOutfitMiniGame.Changed += Restart;
        PickOutfitMiniGame.GoalShowed += OnGoalShowed;
        Follow(MiniGame);
    }

    protected override void UnSubscribe()
    {
        base.UnSubscribe();
        PickOutfitMiniGame.Clicked -= Pause;
        PickOutfitMiniGame.Changed -= Restart;
        PickOutfitMiniGame.GoalShowed -= OnGoalShowed;
        Follow(null);
    }

    private void OnGoalShowed(PickOutfitMiniGame game)
    {
        AssignGame(game);
        Follow(game);
    }

    /// <summary>
    /// Detaches from the old panel before attaching to the new one, so following the same game
    /// twice still leaves one subscription, and null leaves none.
    /// </summary>
    private void Follow(PickOutfitMiniGame? game)
    {
        _confirmPanel?.Shown -= Restart;
        _confirmPanel = game != null ? game.ConfirmOutfitPanel : null;
        _confirmPanel?.Shown += Restart;
    }

    private BaseSoftTutorialAction? Choices()
    {
        if (MiniGame == null || !MiniGame.IsStarted)
            return null;
        // The choice panel comes first; while its blocker is shown, the confirm button is tried
        // instead.
        if (MiniGame.PickOutfitPanel is { IsShowed: true, IsBlockerShowed: false } panel)
            return new DoPointManyAction(panel.Transform, [.. panel.Items.Where(static item => item.IsShowed).Select(static item => item.Transform)]);
        return MiniGame.ConfirmOutfitPanel is { IsShowed: true, ConfirmItem: var confirm } ? PointAt(confirm, BelowLabel) : null;
    }
}
