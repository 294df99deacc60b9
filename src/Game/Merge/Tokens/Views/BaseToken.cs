using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>
/// The base of the views of tokens: how a token looks, and what its kind allows. Views come from the merge pool, and a <see cref="TokenWrapper"/>
/// moves them. They do not change the board, but raise events to which the board's controller and mechanics react.
/// </summary>
public abstract class BaseToken : Component, Velmoran.ObjectPool.IReceivable, Velmoran.ObjectPool.IReleasable
{
    public static event Action<BaseToken>? Click, SetupOnGrid, Released;
    /// <summary>Raised when the player presses the info panel's button that sells the token.</summary>
    public static event Action<BaseToken>? SellCalled;
    /// <summary>Raised when the player presses the info panel's button that uses the token.</summary>
    public static event Action<BaseToken>? UseCalled;
    /// <summary>Raised when the player skips a token's countdown, with whether a video has paid for it.</summary>
    public static event Action<ISkipTimerToken, bool>? SkipCalled;
    /// <summary>Raised when something about the token has changed, so that the info panel has to be updated if it shows this token.</summary>
    public static event Action<BaseToken>? InfoUpdated;

    public GameController GameController { get; private set; } = null!;
    /// <summary>The token's saved record. It is the board's own object and not a copy.</summary>
    public TokenData TokenData { get; private set; } = null!;
    public TokenWrapper Wrapper { get; private set; } = null!;
    /// <summary>The token's settings, or null when the catalogue does not have it.</summary>
    public BaseTokenConfig? TokenConfig { get; private set; }
    public bool HasUpgrade { get; private set; }

    public MergeDataManager DataManager => GameController.MergeDataManager;
    public TokenType Type => TokenData.Type;
    public int Level => TokenData.Level;
    public int I => TokenData.I;
    public int J => TokenData.J;

    public virtual bool CanBeMerged => true;
    /// <summary>Whether the token can be used. False for a token under a cover, such as a box.</summary>
    public virtual bool IsActive => true;
    public virtual bool IsHintAvailable => true;
    public virtual bool CanDrag => true;
    /// <summary>Whether the token reacts to touches. If not, the cell below it does.</summary>
    public virtual bool CanClick => true;
    public virtual bool CanDropInStorage => true;

    /// <summary>
    /// A number by which the token chooses one of several looks. It depends on the cell, so that the look stays the same and neighbours mostly
    /// differ.
    /// </summary>
    protected int Variant => I + J + I / (J + 1) + J / (I + 1);

    public static void CallSkip(ISkipTimerToken token, bool byAds) => SkipCalled.Raise(token, byAds);

    public virtual void OnReceived() { }

    public virtual void Init(TokenData tokenData, GameController gameController)
    {
        (TokenData, GameController, Wrapper) = (tokenData, gameController, null!);
        Name = $"Token [{I},{J} {Type}:{Level}]";
        TokenConfig = TokensConfig.GetConfig(Type, Level);
        HasUpgrade = TokenConfig is not null && TokensConfig.GetConfig(Type, Level + 1) is not null;
    }

    public virtual void OnSetupOnWrapper(TokenWrapper wrapper) => Wrapper = wrapper;
    public virtual void OnSetupOnGrid() => SetupOnGrid.Raise(this);
    public virtual void OnPlacedIntoStorage() { }
    public virtual void OnReleased() => Released.Raise(this);

    public virtual void OnClick() => Click.Raise(this);
    public virtual void OnDragStateChanged(bool isDragging) => (this as ICallToActionBubble)?.SetBubbleLoopEnabled(!isDragging);
    /// <summary>
    /// Called when a lesson starts or stops pointing out the token with a motion. The token's own idle motion must pause for that time.
    /// </summary>
    public virtual void OnHintChanged(bool isHinted) { }
    public virtual void UpdateBoosters() => UpdateInfo();
    /// <summary>Plays the animation of a token that has just come out of a merge or landed on the board.</summary>
    public virtual void ShowUpgrade(bool playAnimation) { }

    public virtual Task DoFade(float fade, Ease ease) => Task.CompletedTask;
    public virtual void SetAlpha(float value) { }
    public virtual void StopFade() { }

    public virtual string Info() => HasUpgrade ? Texts.TokenInfoLabels.Merge : Texts.TokenInfoLabels.MaxLevel;
    /// <summary>Creates the description of the buttons that the info panel offers for the token. Null when there are none.</summary>
    public virtual ButtonsFlowParams? GetInfoPanelParams() => null;
    /// <summary>Returns the title in the info panel, or an empty text for the token's name.</summary>
    public virtual string GetInfoBarTitle() => "";
    public virtual string ToolTip() => "";

    public void Place(int i, int j) => (TokenData.I, TokenData.J) = (i, j);
    public bool CanMerge(BaseToken other) => CanBeMerged && other.CanBeMerged && HasUpgrade && Equals(other);
    /// <summary>Whether both tokens are of the same chain and level.</summary>
    public bool Equals(BaseToken token) => Type == token.Type && Level == token.Level;

    protected void CallSell() => SellCalled.Raise(this);
    protected void CallUse() => UseCalled.Raise(this);
    protected void UpdateInfo() => InfoUpdated.Raise(this);
}
