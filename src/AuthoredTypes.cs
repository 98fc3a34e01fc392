using System.Runtime.CompilerServices;
using Kelvo.Engine;

namespace Kelvo.ToolKit;

internal static class AuthoredTypes
{
    /// <summary>This runs when the assembly is loaded, so that the program and the tests can both read the authored files.</summary>
    [ModuleInitializer]
    internal static void Register()
    {
        TypeRegistry.Register(typeof(AuthoredTypes).Assembly);
        // The action Preference in a graph then reads and writes the same settings as the class PlayerPrefs.
        Preference.Prefix = JollyDishes.PlayerPrefs.BrimoJollyDish;
        Colouring.PaintingStages.Register();
    }
}
