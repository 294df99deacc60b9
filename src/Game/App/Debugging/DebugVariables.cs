using Lumora.Shop;

namespace Lumora;

/// <summary>Switches of the debug menu that are not saved: each launch begins without them.</summary>
public static class DebugVariables
{
    private static readonly List<Camera> Darkened = [];

    /// <summary>Whether pages, popups and message boxes are drawn. Testers switch them off to see only what lies behind.</summary>
    public static bool ShowUI
    {
        get => Darkened.Count == 0;
        set
        {
            Darkened.ForEach(static camera => camera.Enabled = true);
            Darkened.Clear();
            if (value)
                return;
            foreach (var layer in (int[])[LayerHelper.Page, LayerHelper.Popup, LayerHelper.MessageBox])
            {
                if (CameraManager.GetCamera(layer, false) is not { Enabled: true } camera)
                    continue;
                camera.Enabled = false;
                Darkened.Add(camera);
            }
        }
    }

    /// <summary>The trouble that the next purchase meets, so that testers can see how the game handles it. A Master build always returns
    /// none.</summary>
    public static PurchaseTrouble NextPurchase { get => Version.IsMaster ? PurchaseTrouble.None : field; set; }

    /// <summary>The trouble that all further downloads meet, so that testers can see how the game handles it.</summary>
    public static SourceTrouble Trouble
    {
        get => (Addressables.Source as TrialSource)?.Trouble ?? SourceTrouble.None;
        set
        {
            if (Addressables.Source is not TrialSource source)
                Addressables.Source = source = new(Addressables.Source);
            source.Trouble = value;
        }
    }
}
