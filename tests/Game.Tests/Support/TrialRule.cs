/*
 * Lets a test script a rule and inspect its use: Init runs the supplied callback, if there is one,
 * and Start records each parameter, null included, in call order.
 */
namespace Lumora.Tests;

public sealed class TrialRule : IBasePageOpenRule
{
    public bool IsActive { get; set; } = true;
    public Action? OnInit { get; init; }
    public List<ViewParam?> Requests { get; } = [];

    public void Init() => OnInit?.Invoke();
    public void Start(ViewParam? param) => Requests.Add(param);
}
