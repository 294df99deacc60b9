namespace Lumora;

/// <summary>Gives the image beside it the original size of its picture.</summary>
public sealed class ImageAutoSize : Component
{
    protected override void OnWake() => Get<Image>()?.SetNativeSize();
}
