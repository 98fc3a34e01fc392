namespace Kelvo.Legacy.ToolKit;

/// <summary>The inherited field Action is "touch" or "close".</summary>
public sealed class ContactUsMenuEventArgs : MenuEventArgs;

/// <summary>The view that offers to write to support.</summary>
public interface IContactUsUI
{
    event EventHandler<ContactUsMenuEventArgs>? Closed;
    event EventHandler<ContactUsMenuEventArgs>? Contacted;
    void SetDesignType(string design);
}

public sealed class ContactUsMenu() : CustomizableMenu<IContactUsUI>("UI/contactUsUIView", MenuDesigns.ContactUs)
{
    protected override void Initialize(string design, Action<EventArgs>? success, Action<EventArgs>? closed)
    {
        View!.SetDesignType(design);
        View.Closed += (_, told) => closed?.Invoke(told);
        View.Contacted += (_, told) => success?.Invoke(told);
    }
}
