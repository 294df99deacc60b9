using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The frame of the butterfly event's popups. What they show comes with the event's content, anew for each opening.</summary>
public abstract class MergeCatchEventPopup<TContent> : Popup where TContent : MergeCatchEventPopupContent
{
    private TContent? _content;

    /// <summary>None before the popup has been created.</summary>
    public override BaseButton? BackButton => _content?.BackButton;
    protected TContent Content => _content!;

    protected abstract Task<TContent> Load(MergeCatchEventContent content);

    public override void BackPressed()
    {
        Close();
        TooltipManager.DoHide();
    }

    protected override async Task OnCreateAsync()
    {
        await base.OnCreateAsync();
        var content = MergeCatchEventManager.CurrentContent ?? throw new InvalidOperationException("The butterfly event has no content");
        _content = await Load(content);
        _content.Object.SetLayer(Object.Layer, withChildren: true);
    }

    protected override Task OnBeforeOpenStartAsync(ViewParam? param) => Content.OnBeforeOpenStartAsync();

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        var animations = (AnimationsSet)PopupAnimation!;
        animations.Add(Content.Animation);
        Content.BackClick += BackPressed;
        Content.OnOpenStart(param);
        animations.Hide();
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        Content.OnCloseStart();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        Content.OnCloseComplete();
    }
}
