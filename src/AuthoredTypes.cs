using System.Runtime.CompilerServices;
using Kelvo.Engine;

namespace Kelvo.ToolKit;

internal static class AuthoredTypes
{
    /// <summary>Whoever loads this assembly, the program or a test, can open its authored files.</summary>
    [ModuleInitializer]
    internal static void Register()
    {
        TypeRegistry.Register(typeof(AuthoredTypes).Assembly);
        Preference.Prefix = JollyDishes.PlayerPrefs.BrimoJollyDish;
        Colouring.PaintingStages.Register();
    }
}
