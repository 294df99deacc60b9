using Lumora.Localization;
using Lumora.Meta;
using Lumora.Online;

namespace Lumora.Merge;

// What a drag and a drop do when no mechanic takes them.
public sealed partial class GameController
{
    /// <summary>Raised before the drop of any token is handled, with the cell under it. Null outside the board.</summary>
    public event Action<TokenWrapper, Cell?>? BeforeTokenDrop;
    /// <summary>Raised after the drop of any token has been handled, with the cell on which it was dropped. Null outside the board.</summary>
    public event Action<TokenWrapper, Cell?>? AfterTokenDrop;
    /// <summary>Raised after a drop, with the saved record that the dropped token had before it.</summary>
    public event Action<TokenData>? PostTokenDropped;
    /// <summary>Raised when a dragged token comes over another one and no special rule handles that, with the dragged token first.</summary>
    public event Action<TokenWrapper, TokenWrapper>? RegularHoverEnter;
    public event Action<TokenWrapper, TokenWrapper?>? RegularHoverExit;

    public void RegularMerge(TokenWrapper holder, Cell? cell)
    {
        if (cell == null)
        {
            holder.Return(false);
            HapticType.LightImpact.Vibrate();
        }
        else if (cell.TokenWrapper is not { } other)
            Move(holder, cell);
        else if (other == holder)
            holder.Return(false);
        else if (holder.CanUpgrade(other))
            Merge(holder, other);
        else if (other.IsDisabled || !other.Token.CanDrag)
            holder.Return(true);
        else
            Swap(holder, cell);
    }

    public void Move(TokenWrapper holder, Cell cell)
    {
        _grid.Move(_grid.CellOf(holder), cell);
        SelectAfterDrop(holder, HapticType.LightImpact);
    }

    public void Swap(TokenWrapper holder, Cell cell)
    {
        _grid.Swap(_grid.CellOf(holder), cell);
        SelectAfterDrop(holder, HapticType.LightImpact);
    }

    public void Merge(TokenWrapper holder, TokenWrapper target)
    {
        var pair = new WrapperWrapperGameSender(holder, target);
        PreMergedEventSender.Invoke(pair);
        Token.PlaySound(holder.TokenData.Level);
        target.StopUpgradeHint(true);
        var (type, level) = (target.TokenData.Type, target.TokenData.Level);
        // This is asked before the merge, because the merge records its own result.
        var isNew = !CollectionsDataManager.IsTokenSpawned(type, level + 1);

        _grid.Merge(_grid.CellOf(holder), _grid.CellOf(target));
        SelectAfterDrop(target, HapticType.MediumImpact);
        if (TokensConfig.GetConfig(type, level + 1)!.Category == TokenCategory.Consumable)
            Analytics.TrackEvent("special_merge", $"{level}", $"{type}");
        MergedEventSender.Invoke(pair, isNew ? new NewTokenGameEventParam() : null);
    }

    /// <summary>
    /// Lights up the token under a dragged one if the two can merge. For equal tokens of the highest level, a label says that they cannot.
    /// </summary>
    public static void ShowUpgradeHint(TokenWrapper holder, Cell cell)
    {
        if (cell.TokenWrapper is not { } other || other == holder)
            return;
        if (holder.CanUpgrade(other))
            other.UpgradeHint(isYellow: true);
        else if (holder.Token.Equals(other.Token) && holder.Token.CanBeMerged && other.Token.CanBeMerged && !holder.Token.HasUpgrade && !holder.IsHeldBack)
            MergePopupLabelVFX.Show(Texts.Page.Merge.MaxLevel, cell.Transform.Position - new Vector3(0, 0, 15), LayerHelper.Page);
    }

    // A listener of the change may have taken the token off the board already.
    private void SelectAfterDrop(TokenWrapper holder, HapticType haptic)
    {
        SelectedToken = holder.HasToken ? holder : null;
        haptic.Vibrate();
    }

    private void OnDragStateChanged(TokenWrapper holder, bool isDragging)
    {
        if (isDragging)
            Sounds.Merge.m_obj_take.PlaySound();
        if (holder.TokenData.Modifier is not null)
            (isDragging ? DragStartEventSender : DragEndEventSender).Invoke(new(holder));
    }

    private void OnTokenDropped(TokenWrapper holder, Cell? cell)
    {
        var data = holder.TokenData;
        BeforeTokenDrop.Raise(holder, cell);
        var drop = new WrapperCellGameSender(holder, cell);
        PreDropEventSender.Invoke(drop);
        DropEventSender.Invoke(drop);
        // A drop ends the hover without an exit event, and a mechanic that has taken the drop may not know of the hint.
        cell?.TokenWrapper?.StopUpgradeHint(false);
        PostTokenDropped.Raise(data);
        AfterTokenDrop.Raise(holder, cell);
    }

    private void OnTokenHoverEnter(TokenWrapper holder, Cell cell)
    {
        if (!cell.IsEmpty)
            HoverEnterEventSender.Invoke(new(holder, cell));
    }

    private void OnRegularHoverEnter(WrapperCellGameSender sender, BaseGameEventParam? param)
    {
        ShowUpgradeHint(sender.Wrapper, sender.Cell!);
        RegularHoverEnter.Raise(sender.Wrapper, sender.Cell!.TokenWrapper!);
    }

    private void OnTokenHoverExit(TokenWrapper holder, Cell cell)
    {
        cell.TokenWrapper?.StopUpgradeHint(false);
        RegularHoverExit.Raise(holder, cell.TokenWrapper);
    }

    // This is called when the removal of the web has been paid for, with gems or a video.
    private void OnTokenWebRemoveCalled(Token token)
    {
        var data = token.TokenData;
        data.AppliedBoosters.Clear();
        data.Modifiers.Clear();
        if (_grid.Vacate(token.Wrapper))
            _grid.Spawn(data.I, data.J, data, showAnimation: true);
        SelectedToken = null;
    }
}
