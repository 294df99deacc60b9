using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>
/// The look of one token and what its kind allows. Lent by the merge pool and shown by a <see cref="TokenWrapper"/>.
/// Views never change the board: they raise events, and the controller and the mechanics act.
/// </summary>
public abstract class BaseToken : Component, Velmoran.ObjectPool.IReceivable, Velmoran.ObjectPool.IReleasable
{
    public static event Action<BaseToken>? Click, SetupOnGrid, Released;
    /// <summary>A button of the info panel was pressed for this token.</summary>
    public static event Action<BaseToken>? SellCalled, UseCalled;
    /// <summary>True when a video has paid for the skip.</summary>
    public static event Action<ISkipTimerToken, bool>? SkipCalled;
    /// <summary>What the info panel shows for this token may have changed.</summary>
    public static event Action<BaseToken>? InfoUpdated;

    public GameController GameController { get; private set; } = null!;
    /// <summary>The saved record itself, not a copy.</summary>
    public TokenData TokenData { get; private set; } = null!;
    public TokenWrapper Wrapper { get; private set; } = null!;
    /// <summary>None when the catalogue does not know the token.</summary>
    public BaseTokenConfig? TokenConfig { get; private set; }
    public bool HasUpgrade { get; private set; }

    public MergeDataManager DataManager => GameController.MergeDataManager;
    public TokenType Type => TokenData.Type;
    public int Level => TokenData.Level;
    public int I => TokenData.I;
    public int J => TokenData.J;

    public virtual bool CanBeMerged => true;
    /// <summary>False for what is covered: its holder is disabled.</summary>
    public virtual bool IsActive => true;
    public virtual bool IsHintAvailable => true;
    public virtual bool CanDrag => true;
    /// <summary>False lets all touches through to the cell.</summary>
    public virtual bool CanClick => true;
    public virtual bool CanDropInStorage => true;

    /// <summary>For choosing among several looks by cell: neighbours mostly differ, and the look stays from day to day.</summary>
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
    /// <summary>A lesson begins or ends nudging the token; an idle motion of its own would get in the way.</summary>
    public virtual void OnHintChanged(bool isHinted) { }
    public virtual void UpdateBoosters() => UpdateInfo();
    /// <summary>It has come out of a merge, or has landed.</summary>
    public virtual void ShowUpgrade(bool playAnimation) { }

    public virtual Task DoFade(float fade, Ease ease) => Task.CompletedTask;
    public virtual void SetAlpha(float value) { }
    public virtual void StopFade() { }

    public virtual string Info() => HasUpgrade ? Texts.TokenInfoLabels.Merge : Texts.TokenInfoLabels.MaxLevel;
    /// <summary>Made anew at every call. None when there are no buttons.</summary>
    public virtual ButtonsFlowParams? GetInfoPanelParams() => null;
    /// <summary>Empty for the token's name.</summary>
    public virtual string GetInfoBarTitle() => "";
    public virtual string ToolTip() => "";

    public void Place(int i, int j) => (TokenData.I, TokenData.J) = (i, j);
    public bool CanMerge(BaseToken other) => CanBeMerged && other.CanBeMerged && HasUpgrade && Equals(other);
    /// <summary>Of the same chain and level.</summary>
    public bool Equals(BaseToken token) => Type == token.Type && Level == token.Level;

    protected void CallSell() => SellCalled.Raise(this);
    protected void CallUse() => UseCalled.Raise(this);
    protected void UpdateInfo() => InfoUpdated.Raise(this);
}
