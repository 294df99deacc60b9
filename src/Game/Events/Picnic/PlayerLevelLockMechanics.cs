/*
 * Puts covers on cells whose required level lies above the player's and takes them off as levels
 * are reached. While subscribed, it works at two moments: CellsCreated brings the stored tokens in
 * line with the current level, and NewLevelAchieved opens covers on the live grid.
 */
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>Keeps cells of an event's board covered until the player reaches the level that opens them.</summary>
public sealed class PlayerLevelLockMechanics : BaseMergeMechanic
{
    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        Game.RegisterTokenFactory<PlayerLevelLockTokenModifier, TokenPlayerLevelLock>("TokenPlayerLevelLock");
    }

    public override void Subscribe()
    {
        Game.Grid.CellsCreated += AddLocks;
        AdditionalGridEventDataManager.NewLevelAchieved += OnLevelUp;
    }

    public override void Unsubscribe()
    {
        Game.Grid.CellsCreated -= AddLocks;
        AdditionalGridEventDataManager.NewLevelAchieved -= OnLevelUp;
    }

    // Runs before the tokens are placed, and also removes covers whose level was reached while the board was closed. Each cell gets one at most.
    private void AddLocks()
    {
        if (AdditionalGridEventDataManager.CurrentConfig is not { } config)
            return;
        // Done before the covers are added, so that an outdated one does not count as present
        // below. At level 5, a cover for 5 goes and one for 6 stays.
        foreach (var token in DataManager.GetTokens())
            token.Modifiers.RemoveAll(static modifier => modifier is PlayerLevelLockTokenModifier cover && cover.Level <= AdditionalGridEventDataManager.CurrentLevel);
        // A lookup returns an empty sequence for an unknown cell, so a locker without a token is
        // skipped, and several tokens on one cell cause no error.
        var tokens = DataManager.GetTokens().ToLookup(static token => (token.I, token.J));
        foreach (var locker in config.Field.GetLockers())
            if (AdditionalGridEventDataManager.CurrentLevel < locker.Level && tokens[(locker.I, locker.J)].FirstOrDefault() is { } token
                && !token.Modifiers.Exists(static modifier => modifier is PlayerLevelLockTokenModifier))
                token.PushModifier(new PlayerLevelLockTokenModifier { Level = locker.Level });
    }

    private void OnLevelUp(int newLevel)
    {
        // Comparing with "at most" also opens the covers of levels that were jumped over. The
        // array fixes the selection before the loop changes the grid.
        var covers = Game.Grid.FindAll(token => token.Modifier is PlayerLevelLockTokenModifier cover && cover.Level <= newLevel, includeLocked: true)
            .Select(static holder => holder.Token).OfType<TokenPlayerLevelLock>().ToArray();
        using var opening = Game.Grid.ChangeTogether();
        foreach (var cover in covers)
        {
            // The position is read while the cover is still on the grid, before its modifier is
            // released.
            Game.Grid.PlayEffect("LevelCoverVfx", cover.Wrapper.Position - Vector3.UnitZ);
            cover.MakeOpen().Forget();
            Game.Grid.ReleaseTokenModifier(cover, isBoxSpawn: false);
        }
    }
}
