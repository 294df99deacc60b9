/*
 * Pops up the bubble while the skin's icon is still loading, and keeps the picture invisible until
 * it arrives. The loader lasts only as long as the bubble.
 */
using Lumora.Heroine;
using Velmoran.AssetManagement;

namespace Lumora;

public sealed class NewSkinView : NewsBubble
{
    private const float IconScale = 0.76f;

    public async Task Show(string skinName)
    {
        var loader = new BaseAssetLoader<Sprite>(SkinStorage.SkinIconStorage);
        Icon.MeshRenderer.Enabled = false;
        Load().Forget();
        await Pop();
        loader.Cancel();
        loader.Unload();

        async Task Load()
        {
            // Without a picture the bubble stays empty but runs its course.
            if ((await loader.Load(new(skinName))).Asset is not { } picture)
                return;
            Icon.Sprite = picture;
            Icon.SetNativeSize(IconScale);
            Icon.MeshRenderer.Enabled = true;
        }
    }
}
