/*
 * Passes each call on to its actions in the order given; the awaited form starts them all before
 * waiting, so they overlap and it ends with the slowest.
 */
namespace Lumora.House;

public sealed class CompleteActionSet(params ICompleteAction[] actions) : ICompleteAction
{
    public Task OnCompleteAsync() => Task.WhenAll(actions.Select(static action => action.OnCompleteAsync()));
    public void OnReset() => Array.ForEach(actions, static action => action.OnReset());
    public void OnCompleteInBackground() => Array.ForEach(actions, static action => action.OnCompleteInBackground());
    public void OnResetInBackground() => Array.ForEach(actions, static action => action.OnResetInBackground());
}
