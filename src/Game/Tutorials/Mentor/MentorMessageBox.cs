using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The message box in which a person speaks during lessons, anywhere on the screen. One box serves all messages.</summary>
public sealed class MentorMessageBox : MessageBox<MentorMessageBox.MessageParams>
{
    public sealed class MessageParams : ViewParam
    {
        public Person Person { get; init; }
        public ChatEmotion Emotion { get; init; } = ChatEmotion.Normal;
        /// <summary>What the person says, in the player's language.</summary>
        public string Text { get; init; } = "";
        /// <summary>Where the speech stands, in units of the world. If a part of it would lie outside the screen, it is moved inwards.</summary>
        public Vector3 Position { get; init; }
        /// <summary>Whether a tap anywhere closes the speech.</summary>
        public bool CloseOnClick { get; init; }
        public bool ShowBlur { get; init; }

        /// <summary>Parameters that show the same speech once more, without the callbacks for its opening, which have been called.</summary>
        internal MessageParams Again()
        {
            var again = (MessageParams)MemberwiseClone();
            again.Open = again.Opened = null;
            return again;
        }
    }

    [Stored] private PersonMessageViewWithNameLabel _messageView = null!;
    /// <summary>The parent of the speech. It is scaled to fit the screen, while the speech's own scale is animated.</summary>
    [Stored] private Transform _frame = null!;
    [Stored] private SpeechLook _look = null!;

    /// <summary>The layer that is blurred behind the speech, or null.</summary>
    private int? _blurredLayer;

    /// <summary>Closes the speech for a question of the game itself, without calling its callbacks. The result shows it again.</summary>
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
        TakePlace(ViewParam.Position);
        return Task.WhenAll(_messageView.DoShow(ViewParam.Person, ViewParam.Emotion, ViewParam.Text), base.DoShow(), ShowBlur());
    }

    protected override void OnEnable() => ScreenUtility.ResolutionChanged += OnResolutionChanged;
    protected override void OnDisable() => ScreenUtility.ResolutionChanged -= OnResolutionChanged;

    protected override Task DoHide() => Task.WhenAll(base.DoHide(), _messageView.DoHide(), HideBlur());

    private void OnResolutionChanged(ScreenResolution resolution) => Reshaping.Follow(GoAlong, Alive).Forget();
    private void GoAlong() => TakePlace(TutorialMask.Lit is { } lit ? MentorPlace.Beside(lit, ViewParam.Position.Y) : ViewParam.Position);

    private void TakePlace(Vector3 place)
    {
        _frame.SetLocalScaleXY(MentorPlace.Scale);
        _messageView.Transform.Position = new(MentorPlace.MoveIn(place.AsVector2(), UiCamera!.SafeAreaRect), _messageView.Transform.Position.Z);
    }

    private Task ShowBlur()
    {
        if (!ViewParam.ShowBlur || VisualEffect.Blur is not { } blur)
            return Task.CompletedTask;
        _blurredLayer = BasePopup.IsStackEmpty ? LayerHelper.Page : LayerHelper.Popup;
        return blur.StartEffectAsync(_blurredLayer.Value);
    }

    // The blur is removed from the layer that got it, because lessons open and close popups while somebody speaks.
    private Task HideBlur()
    {
        if (_blurredLayer is not { } layer || VisualEffect.Blur is not { } blur)
            return Task.CompletedTask;
        _blurredLayer = null;
        return blur.StopEffectAsync(layer);
    }
}
