namespace Lumora;

/// <summary>A horizontal list whose elements slide aside when a new one is added.</summary>
public class AnimatedHorizontalListView : HorizontalListView
{
    private readonly List<Tween> _slides = [];

    /// <summary>Inserts an element. The others slide aside within <paramref name="duration"/>, in seconds.</summary>
    public void InsertAnimated(int index, ListElement? element, bool animated, float duration)
    {
        var seen = Items.ConvertAll(static item => item.LocalPosition.X);
        Insert(index, element);
        if (element == null || !animated)
            return;

        for (var i = 0; i < seen.Count; i++)
        {
            var item = Items[i < index ? i : i + 1];
            var place = item.LocalPosition.X;
            if (place == seen[i] || item == FloatingElement)
                continue;
            item.SetLocalPositionX(seen[i]);
            _slides.Add(item.Transform.MoveLocalXTo(place, duration));
        }
    }

    public override void Add(ListElement? element)
    {
        FinishSlides();
        base.Add(element);
    }

    public override void Insert(int index, ListElement? element)
    {
        FinishSlides();
        base.Insert(index, element);
    }

    public override void Remove(int index)
    {
        FinishSlides();
        base.Remove(index);
    }

    /// <summary>Completes all slides, because places are calculated from where the elements belong.</summary>
    private void FinishSlides()
    {
        _slides.ForEach(static slide => slide.Kill(complete: true));
        _slides.Clear();
    }
}
