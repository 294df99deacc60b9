namespace Lumora.Events;

/// <summary>The frame of the popups of an event with a board of its own. What they show comes with the event, anew for each opening.</summary>
public abstract class AdditionalGridEventPopup<TContent> : Popup where TContent : Component
{
    /// <summary>The popup's own; the content's joins it while it is open.</summary>
    [Stored] private AnimationsSet _animations = null!;

    private TContent? _content;

    public override BaseButton? BackButton => (_content as BaseEventBackButtonContent)?.BackButton;
    protected TContent Content => _content!;

    /// <summary>Without a button for it there is another way out.</summary>
    public override void BackPressed()
    {
        if (BackButton != null)
            Close();
    }

    protected abstract Task<TContent> Load(AdditionalGridEventContent looks);
    protected abstract BaseUiAnimation GetAnimation(TContent content);

    protected override async Task OnCreateAsync()
    {
        await base.OnCreateAsync();
        var looks = AdditionalGridEventDataManager.CurrentContent ?? throw new InvalidOperationException("The event with a board of its own has no content");
        _content = await Load(looks);
        _content.Object.SetLayer(Object.Layer, withChildren: true);
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _animations.Add(GetAnimation(Content));
        if (Content is BaseEventBackButtonContent content)
            content.BackClick += BackPressed;
        OnContentOpenStart();
        _animations.Hide();
    }

    protected abstract void OnContentOpenStart();

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _animations.Clear();
        Content.Object.Destroy();
        _content = null;
    }
}
