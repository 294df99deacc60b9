using Engine;

namespace Velmoran.UI;

public static class TextExtensions
{
    public static void SetAlpha(this Text text, float value) => text.Color = text.Color.A(value);

    public static void SetOutline(this Text text, Color color)
    {
        text.OutlineData.Color = color;
        text.RebuildEffects();
    }

    /// <summary>
    /// Changes to another text, in a new colour if one is given: the old words fade out on a copy in front while the new ones fade in. The copy is
    /// destroyed when its tween ends, however that ends. Returns null when there is nothing to change.
    /// </summary>
    public static Tween[]? CrossFade(this Text text, string newValue, float duration, float delay = 0, Color? newColor = null)
    {
        if (text.Value == newValue && newColor is null)
            return null;
        var copy = CrossFades.Begin<Text>(text, c =>
        {
            c.LookLike(text);
            c.SetAlpha(0);
        });
        var color = newColor ?? text.Color;
        var appear = Tween.Color(() => color.A(0), c => text.Color = c, color, duration).EndWith(text).OnStart(Prepare);
        return CrossFades.Pair(appear, copy.DOFade(0, duration), copy, delay, covers: text.Value == newValue);

        void Prepare()
        {
            if (copy == null)
                return;
            copy.SetAlpha(1);
            text.Color = color.A(0);
            text.Value = newValue;
        }
    }
}
