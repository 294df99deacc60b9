using Lumora.Shop;

namespace Lumora;

/// <summary>Switches of the debug menu that last for one launch.</summary>
public static class DebugVariables
{
    private static readonly List<Camera> Darkened = [];

    /// <summary>Off, pages, popups and boxes are not drawn: for looking at a scene alone.</summary>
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

    /// <summary>A Master build sells without trouble, whatever is set.</summary>
    public static PurchaseTrouble NextPurchase { get => Version.IsMaster ? PurchaseTrouble.None : field; set; }

    /// <summary>What goes wrong with downloads from now on.</summary>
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
