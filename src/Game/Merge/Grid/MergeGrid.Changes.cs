namespace Lumora.Merge;

// How tokens are moved, merged, spawned and removed.
public sealed partial class MergeGrid
{
    /// <summary>Raised when two tokens have merged and the board has been saved, with the dragged token's cell and that of the result.</summary>
    public event Action<Cell, Cell>? Merged;
    public static event Action<Cell, Cell>? StaticMerged;
    /// <summary>Raised when a new token stands on a cell, or has landed there.</summary>
    public event Action<Cell>? Spawned;
    /// <summary>Raised when a generator's product has landed, on any board.</summary>
    public static event Action<TokenData>? StaticSpawned;

    /// <summary>Moves a token to another cell, without a sound or an event.</summary>
    public static void BaseMove(Cell from, Cell to)
    {
        var moved = from.TokenWrapper!;
        from.TokenReplaced();
        to.PlaceToken(moved);
    }

    /// <summary>Swaps the tokens of two cells, without a sound or an event.</summary>
    public static void BaseSwap(Cell from, Cell to)
    {
        var (moved, displaced) = (from.TokenWrapper!, to.TokenWrapper!);
        to.PlaceToken(moved);
        from.PlaceToken(displaced);
    }

    public void Move(Cell from, Cell to)
    {
        Sounds.Merge.m_obj_drop.PlaySound();
        BaseMove(from, to);
        _stateChangedEvent.Invoke();
    }

    public void Swap(Cell from, Cell to)
    {
        Sounds.Merge.m_obj_false.PlaySound();
        BaseSwap(from, to);
        _stateChangedEvent.Invoke();
    }

    /// <summary>Merges the token of one cell into that of another. The caller has checked that the two may merge.</summary>
    public void Merge(Cell from, Cell to)
    {
        from.RemoveWrapper(true);
        to.TokenWrapper!.Upgrade();
        _stateChangedEvent.Invoke();
        Merged.Raise(from, to);
        StaticMerged.Raise(from, to);
    }

    /// <summary>Puts a new token at once on the cell that its record names.</summary>
    public TokenWrapper SpawnToken(TokenData data)
    {
        var holder = CreateHolder(data);
        var cell = CellOf(holder);
        holder.OnSetupOnGrid();
        _stateChangedEvent.Invoke();
        Spawned.Raise(cell);
        return holder;
    }

    /// <param name="showAnimation">Whether the token swells like the result of a merge.</param>
    public TokenWrapper Spawn(int i, int j, TokenData data, bool showAnimation)
    {
        (data.I, data.J) = (i, j);
        var holder = SpawnToken(data);
        if (showAnimation && holder.HasToken)
            holder.Token.ShowUpgrade(true);
        return holder;
    }

    public TokenWrapper? Spawn(int i, int j, BaseTokenConfig? config, bool showAnimation)
    {
        if (config is not null)
            return Spawn(i, j, config.CreateData(null), showAnimation);
        Log.Error("Config to spawn is null!");
        return null;
    }

    public TokenWrapper Spawn(int i, int j, BaseTokenConfig config, Vector3 spawnPosition, bool fromParent) =>
        Spawn(i, j, config.CreateData(null), spawnPosition, 0, fromParent);

    public TokenWrapper Spawn(int i, int j, TokenData data, Vector3 spawnPosition, float delay, bool fromParent)
    {
        (data.I, data.J) = (i, j);
        return SpawnWithAnimation(data, spawnPosition, delay, fromParent);
    }

    /// <summary>
    /// Lets a token fly from a place in the world to the cell that its record names. The cell is taken and saved at once, but the
    /// token can be grabbed only when it has landed.
    /// </summary>
    public TokenWrapper SpawnWithAnimation(TokenData data, Vector3 position, float delay = 0, bool fromParent = false)
    {
        Sounds.Merge.m_obj_add.PlaySound();
        var holder = CreateHolder(data);
        holder.IsAwaited = true;
        (holder.Token as ITokenVfxStoppable)?.ForceStopVFX();
        FlyIn(holder, position, delay, fromParent).Forget();
        _stateChangedEvent.Invoke();
        return holder;
    }

    public void Remove(TokenWrapper wrapper) => Remove(wrapper.Token, true);

    /// <param name="release">Whether the holder goes back to its pool. If not, the caller has to release it.</param>
    public void Remove(BaseToken token, bool release)
    {
        var wasSelected = _gameController.SelectedToken == token.Wrapper;
        Vacate(token.Wrapper, release);
        _stateChangedEvent.Invoke();
        if (wasSelected)
            _gameController.SelectedToken = null;
    }

    /// <summary>Removes a token from its cell and from the save at once. It stays visible for a last motion, and cannot be touched.</summary>
    public void RemoveInSight(TokenWrapper holder, float seconds)
    {
        holder.Hold();
        holder.DragElement.Abandon();
        holder.Token.Transform.KillTweens();
        Remove(holder.Token, release: false);
        ReleaseLater(holder, seconds).Forget();
    }

    /// <summary>Takes a token off its cell, without an event. False when the cell holds another token by now.</summary>
    public bool Vacate(TokenWrapper holder, bool release = true)
    {
        var cell = CellOf(holder);
        if (cell.TokenWrapper != holder)
            return false;
        cell.RemoveWrapper(release);
        return true;
    }

    /// <summary>Replaces a token by one that flies in from a place in the world, as one change. Null when the old token has left its cell.</summary>
    public TokenWrapper? Replace(TokenWrapper holder, TokenData data, Vector3 from)
    {
        var cell = CellOf(holder);
        return Vacate(holder) ? Spawn(cell.I, cell.J, data, from, delay: 0, fromParent: false) : null;
    }

    public void RemoveAll(TokenType tokenType, bool includeLocked)
    {
        RemoveEach(FindAll(t => t.Type == tokenType, includeLocked: includeLocked));
        _stateChangedEvent.Invoke();
    }

    public void RemoveAll(TokenType tokensType, int tokensLevel, int tokensAmount, bool includeLocked)
    {
        RemoveEach(FindAll(tokensType, tokensLevel, tokensAmount, includeLocked));
        _stateChangedEvent.Invoke();
    }

    /// <summary>Removes all tokens except those in locked areas.</summary>
    public void ReleaseAll() => RemoveEach(FindAll(static t => t.Type != TokenType.Empty && t.Level > 0, includeLocked: true));

    /// <summary>Removes the given tokens from the board as one change. The caller updates the selection.</summary>
    public void Release(params IEnumerable<TokenWrapper> wrappers)
    {
        foreach (var wrapper in wrappers.Where(static w => w.HasToken))
            Vacate(wrapper);
        _stateChangedEvent.Invoke();
    }

    /// <summary>Replaces the outermost saved state of a token, such as a box, by another one.</summary>
    public void ChangeTokenModifier(BaseToken token, BaseTokenModifier tokenModifier)
    {
        if (token.TokenData.Modifier is not { } current)
            return;
        token.TokenData.ReplaceModifier(current, tokenModifier);
        Reload(token.Wrapper);
    }

    /// <summary>Removes the outermost saved state of a token, such as a box, and shows what was below it.</summary>
    public void ReleaseTokenModifier(BaseToken token, bool isBoxSpawn)
    {
        if (token.TokenData.Modifier is null)
            return;
        token.TokenData.PopModifier();
        token.Wrapper.IsBoxSpawn = isBoxSpawn;
        Reload(token.Wrapper);
    }

    /// <summary>Removes the outermost saved state of a token, such as a box, but only if it is of this class.</summary>
    public void ReleaseTokenModifier<T>(BaseToken token) where T : BaseTokenModifier
    {
        if (token.TokenData.Modifier is not T modifier)
            return;
        token.Wrapper.IsBubbleSpawn = modifier is IBubbleTokenModifier;
        ReleaseTokenModifier(token, false);
    }

    /// <summary>Shows a token anew after its saved state has changed.</summary>
    public void Reload(TokenWrapper holder)
    {
        holder.ReloadToken();
        _stateChangedEvent.Invoke();
    }

    private async Task ReleaseLater(TokenWrapper holder, float seconds)
    {
        try
        {
            await Wait.Seconds(seconds, _gameController.WhileOpen);
        }
        finally
        {
            if (Game.IsRunning && holder != null)
                MergePool.Release(holder);
        }
    }

    private void RemoveEach(List<TokenWrapper> holders)
    {
        // A listener of one removal may remove the next holder too, or the pool may lend it to a new token.
        foreach (var (holder, data) in holders.ConvertAll(static h => (h, h.TokenData)))
            if (holder.HasToken && holder.TokenData == data)
                Remove(holder);
    }

    private async Task FlyIn(TokenWrapper holder, Vector3 position, float delay, bool fromParent)
    {
        var data = holder.TokenData;
        holder.Transform.SetLocalScaleXY(0);
        await Wait.Seconds(delay, holder.Alive);
        holder.Transform.SetLocalScaleXY(1);
        holder.SetChecked(false, false);
        holder.SpawnedFrom(position, Vector3.Zero, () => OnLanded(holder, fromParent ? data : null));
    }

    private void OnLanded(TokenWrapper holder, TokenData? product)
    {
        holder.IsAwaited = false;
        var cell = CellOf(holder);
        if (cell.TokenWrapper != holder)
            return;
        holder.OnSetupOnGrid();
        // The token may have been a bubble whose time ran out during the flight.
        if (cell.TokenWrapper != holder)
            return;
        holder.Token.ShowUpgrade(false);
        (holder.Token as ITokenVfxStoppable)?.RestartVfx();
        _stateChangedEvent.Invoke();
        Spawned.Raise(cell);
        if (product is not null)
            StaticSpawned.Raise(product);
    }
}
