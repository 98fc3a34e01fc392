namespace Kelvo.ToolKit.Shell;

public sealed class ViewParentObjectFactory
{
    public IViewParentObject Create() => ViewParent.Instance;
}
