using System.Numerics;
using Engine;

namespace Velmoran.UI;

public static class ImageExtension
{
    /// <summary>Sets the alpha in whole steps of 1/255, rounded down: 0.5 gives 127.</summary>
    public static void SetAlpha(this Image image, float value) => image.Color = ((Color32)image.Color).A(unchecked((byte)(int)(value * 255)));

    public static void SetAlpha(this SpriteRenderer image, float value) => image.Color = image.Color.A(value);

    /// <summary>Sets the size to a multiple of the size at which the picture was drawn.</summary>
    public static void SetNativeSize(this Image image, float modifier) => image.Size = image.NativeSize * modifier;

    public static Tween DOFillAmount(this Image image, float value, float duration) =>
        Tween.Float(() => image.FillAmount, a => image.FillAmount = a, value, duration).BindTo(image);

    /// <summary>Fills the image from one share to another, whatever it shows at the start.</summary>
    public static Tween DOFillAmount(this Image image, float from, float value, float duration) =>
        Tween.Float(() => from, a => image.FillAmount = a, value, duration).BindTo(image);

    /// <summary>Resizes the image from its present size.</summary>
    public static Tween DoSize(this Image image, Vector2 size, float duration)
    {
        var start = image.Size;
        return Tween.Progress(t => image.Size = Vector2.Lerp(start, size, t), duration).BindTo(image);
    }

    /// <summary>
    /// Changes to another sprite: the old one fades out on a copy in front while the new one fades in. The copy is destroyed when its tween ends,
    /// however that ends. Returns null when the image shows the sprite already.
    /// </summary>
    public static Tween[]? CrossFade(this Image image, Sprite? newSprite, float duration, float delay = 0)
    {
        if (image.Sprite == newSprite)
            return null;
        var copy = CrossFades.Begin<Image>(image, c =>
        {
            c.LookLike(image);
            c.SetAlpha(0);
        });
        var appear = Tween.Alpha(() => image.Color.A(0), c => image.Color = c, 1, duration).BindTo(image).OnPlay(Prepare);
        return CrossFades.Pair(appear, copy.DOFade(0, duration), copy, delay, covers: true);

        void Prepare()
        {
            if (copy == null)
                return;
            copy.SetAlpha(1);
            image.SetAlpha(0);
            image.Sprite = newSprite;
        }
    }
}
