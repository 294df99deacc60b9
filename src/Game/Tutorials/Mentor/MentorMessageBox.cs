using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>Through it lessons speak: a person with a speech bubble, anywhere on the screen. One box serves all messages.</summary>
public sealed class MentorMessageBox : MessageBox<MentorMessageBox.MessageParams>
{
    public sealed class MessageParams : ViewParam
    {
        public Person Person { get; init; }
        public ChatEmotion Emotion { get; init; } = ChatEmotion.Normal;
        /// <summary>In the player's language.</summary>
        public string Text { get; init; } = "";
        /// <summary>In the world. On a screen where it would lie partly outside, the speech moves in.</summary>
        public Vector3 Position { get; init; }
        /// <summary>A tap anywhere closes it.</summary>
        public bool CloseOnClick { get; init; }
        public bool ShowBlur { get; init; }

        /// <summary>For the same words once more. Who has heard that they stand does not hear it again.</summary>
        internal MessageParams Again()
        {
            var again = (MessageParams)MemberwiseClone();
            again.Open = again.Opened = null;
            return again;
        }
    }

    [Stored] private PersonMessageViewWithNameLabel _messageView = null!;
    /// <summary>Around that, whose own size is animated.</summary>
    [Stored] private Transform _frame = null!;
    [Stored] private SpeechLook _look = null!;

    /// <summary>None while nothing is.</summary>
    private int? _blurredLayer;

    /// <summary>Makes way for a question of the game itself. Nobody hears of it, for the words come back.</summary>
    internal MessageParams StepAside()
    {
        var again = ViewParam.Again();
        ViewParam.Close = ViewParam.Closed = null;
        if (ViewState == ViewState.Opening)
            OpenAnimationCompleted += Close;
        else
            Close();
        return again;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _messageView.Hide();
        if (BackCollider != null)
            BackCollider.Object.SetActive(ViewParam.CloseOnClick);
        _look.SetPerson(ViewParam.Person);
        _look.ShowGoOn(ViewParam.CloseOnClick);
    }

    protected override Task DoShow()
    {
        _frame.SetLocalScaleXY(MentorPlace.Scale);
        _messageView.Transform.Position = new(MentorPlace.MoveIn(ViewParam.Position.AsVector2(), UiCamera!.SafeAreaRect), _messageView.Transform.Position.Z);
        return Task.WhenAll(_messageView.DoShow(ViewParam.Person, ViewParam.Emotion, ViewParam.Text), base.DoShow(), ShowBlur());
    }

    protected override Task DoHide() => Task.WhenAll(base.DoHide(), _messageView.DoHide(), HideBlur());

    private Task ShowBlur()
    {
        if (!ViewParam.ShowBlur || VisualEffect.Blur is not { } blur)
            return Task.CompletedTask;
        _blurredLayer = BasePopup.IsStackEmpty ? LayerHelper.Page : LayerHelper.Popup;
        return blur.StartEffectAsync(_blurredLayer.Value);
    }

    // From the layer that it was put on: lessons open and close popups while somebody speaks.
    private Task HideBlur()
    {
        if (_blurredLayer is not { } layer || VisualEffect.Blur is not { } blur)
            return Task.CompletedTask;
        _blurredLayer = null;
        return blur.StopEffectAsync(layer);
    }
}
