namespace Lumora;

/// <summary>Gives the image beside it the size at which its picture was drawn.</summary>
public sealed class ImageAutoSize : Component
{
    protected override void OnWake() => Get<Image>()?.SetNativeSize();
}
