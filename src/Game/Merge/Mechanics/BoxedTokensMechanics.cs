using Lumora.Data;

namespace Lumora.Merge;

/// <summary>Opens the boxes next to a merge, one after the other.</summary>
public sealed class BoxedTokensMechanics : BaseMergeMechanic
{
    // The boxes that have asked to be opened. The first one is opening now.
    private readonly List<BaseTokenBox> _needUnlockTokenBoxes = [];

    private bool UsesNewBoxes => Game.IsMainBoard && ConstantsConfig.MergeArtConfig.UseNewBoxes;

    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        var look = !Game.IsMainBoard ? "" : UsesNewBoxes ? "Linear" : "Default";
        Game.RegisterTokenFactory<BoxedTokenModifier, BaseTokenBox>($"TokenBox{Game.GameId}{look}");
    }

    public override void Subscribe()
    {
        BaseTokenBox.NeedUnlock += OnBoxNeedUnlock;
        BaseTokenBox.Unlocked += OnUnlockedBox;
        BaseToken.Released += Dequeue;
    }

    public override void Unsubscribe()
    {
        BaseTokenBox.NeedUnlock -= OnBoxNeedUnlock;
        BaseTokenBox.Unlocked -= OnUnlockedBox;
        BaseToken.Released -= Dequeue;
        _needUnlockTokenBoxes.Clear();
    }

    private void OnBoxNeedUnlock(BaseTokenBox box)
    {
        _needUnlockTokenBoxes.Add(box);
        if (_needUnlockTokenBoxes.Count == 1)
            box.MakeOpen();
    }

    private void OnUnlockedBox(BaseTokenBox box)
    {
        Dequeue(box);
        // The new boxes show the token themselves while they open. Out of the others it grows.
        Game.Grid.ReleaseTokenModifier(box, isBoxSpawn: !UsesNewBoxes);
    }

    // This is also called for a box that is taken off the board while it waits or opens.
    private void Dequeue(BaseToken token)
    {
        if (token is not BaseTokenBox box)
            return;
        var wasOpening = _needUnlockTokenBoxes.IndexOf(box) == 0;
        _needUnlockTokenBoxes.Remove(box);
        if (wasOpening && _needUnlockTokenBoxes is [var next, ..])
            next.MakeOpen();
    }
}
