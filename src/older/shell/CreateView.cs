using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Opens a view from code, like a button without sound and bounce.</summary>
public sealed class CreateView(IUIViewInstantiater instantiater) : IViewButton
{
    public SViewType ViewType { get; set; }
    public Notice OnClick { get; set; } = new();

    public void Click()
    {
        instantiater.Open(ViewType);
        OnClick.Raise();
    }
}
