/*
 * Lets the player tap a generator up to five times without using up its charges. TeachMachine
 * checks whether the board allows it, MessageProduceTokens opens the speech, and SpawnTokens sets
 * the restrictions once that speech is open, counts the tokens and lifts the restrictions in its
 * finally block. The shared isOver flag tells SpawnTokens that the speech has closed.
 */
using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

// This part of the class teaches taps on a generator. The lesson does not run yet, so all restrictions are set and lifted here.
public sealed partial class Merge_2
{
    private const int MostTaps = 5, FewestFreeCells = 3;

    /// <summary>
    /// Works as a flag for each _id: 0 means not taught yet, and SpawnTokens stores 1 whatever the
    /// number of taps.
    /// </summary>
    private string SpawnedTokensCountKey => $"Merge_2.SpawnedTokensCount_{_id}";

    private void TeachMachine()
    {
        if (!_spawnTokens)
            return;
        var grid = GameController!.Grid;
        // Cells below a locked area are empty, but cannot be used.
        var free = grid.AllCells.Count(cell => cell.IsEmpty && !grid.IsGridLocked(cell.I, cell.J));
        var machine = grid.Holders.FirstOrDefault(holder => !holder.IsDisabled && !grid.IsGridLocked(holder.I, holder.J) && holder.Token is GeneratorToken { HasCharges: true });
        // The taps are limited by the free cells: with 4 free cells the player is asked for 4,
        // with 9 for 5. If any condition fails, all five taps are reported at once.
        if (machine != null && free >= FewestFreeCells && MergeDataManager.EnergyController.HasEnergy && CustomData.GetInt(SpawnedTokensCountKey) == 0 && !TutorialController.IsRunning)
            MessageProduceTokens(machine, Math.Min(free, MostTaps));
        else
            ReportTaps(1);
    }

    private void MessageProduceTokens(TokenWrapper machine, int taps)
    {
        var isOver = false;
        BaseMessageBox.Open<MentorMessageBox>(new MentorMessageBox.MessageParams
        {
            Person = Person.Zudo,
            Text = Texts.MessageBox.Tutorials.TapToProduce,
            Position = MentorPlace.Above(machine, isTapped: true),
            Opened = () => SpawnTokens(machine, taps, () => isOver).Forget(),
            // The box also closes when the player leaves the board.
            Closed = () => isOver = true,
        });
    }

    private async Task SpawnTokens(TokenWrapper machine, int taps, Func<bool> isOver)
    {
        var (grid, energy, left) = (machine.GameController.Grid, MergeDataManager.EnergyController, taps);
        OnCustomTutorialPeriodStarted();
        TutorialHighLight.SetTutorialCameraLayer();
        // Saving is held back while charges are free of cost. Both settings are global, so they
        // must be restored on every way out.
        BaseDataManager.RestrictSave = true;
        BackManager.ActiveInput = ParentMechanics.IsConsumingChargesEnabled = false;
        machine.DragElement.CanDrag = false;
        PointOut();
        grid.Spawned += OnSpawned;
        try
        {
            await Wait.Until(() => left <= 0 || !energy.HasEnergy || machine is not { HasToken: true } || isOver(), Game.Running);
            // Reached only if the wait ends normally. If the game stops running, the exception
            // skips it and the flag stays unset.
            CustomData.SetInt(SpawnedTokensCountKey, 1);
            // Reports the taps that were not asked for. With 3 taps these are 4 and 5, and with 5
            // the loop does not run.
            ReportTaps(taps + 1);
        }
        finally
        {
            grid.Spawned -= OnSpawned;
            MergeTutorialRunner_V2.ReleaseHand();
            if (machine is { HasToken: true })
                machine.DragElement.CanDrag = machine.Token.CanDrag;
            BackManager.ActiveInput = ParentMechanics.IsConsumingChargesEnabled = true;
            TutorialHighLight.Unhighlight();
            TutorialHighLight.ResetCameraLayer();
            BaseDataManager.RestrictSave = false;
            OnCustomTutorialPeriodCompleted();
            // If the speech has already closed, CloseLast could hit a different box.
            if (!isOver())
                BaseMessageBox.CloseLast();
        }

        void OnSpawned(Cell cell)
        {
            // With 3 taps, the first token lowers left to 2 and reports click 1. Tokens beyond the
            // number asked for are ignored.
            if (--left < 0)
                return;
            _analytics.AutoIncrementStep($"tutorial_click_{taps - left}_complete");
        }

        void PointOut()
        {
            MergeTutorialRunner_V2.DoPointGenerator((machine.I, machine.J));
            TutorialHighLight.Highlight(machine, MergeTutorialRunner_V2.GetHand());
        }
    }

    private void ReportTaps(int first)
    {
        for (var tap = first; tap <= MostTaps; tap++)
            _analytics.AutoIncrementStep($"tutorial_click_{tap}_complete");
    }
}
