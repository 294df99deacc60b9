using Lumora.Data;

namespace Lumora;

/// <summary>Leads to the salon, and presents the outfit that was won last.</summary>
public sealed class SkinsMenuButton : MenuButton
{
    [Stored] private NewSkinView _newSkinView = null!;

    private string _unlockedSkinName = "";

    /// <param name="skinName">The name of the outfit's icon.</param>
    public void SuitUnlocked(string skinName)
    {
        if (FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.Look))
            _unlockedSkinName = skinName;
    }

    public Task TryShowNewSkinView()
    {
        (var name, _unlockedSkinName) = (_unlockedSkinName, "");
        return name.Length > 0 ? _newSkinView.Show(name) : Task.CompletedTask;
    }

    public override void OnUp(InputPoint point)
    {
        base.OnUp(point);
        _newSkinView.Hide();
    }
}
