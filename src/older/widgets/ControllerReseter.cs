using System.Globalization;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Places its parent object, the controller, where an event of a clip says. The event has a text such as "Arm:p=0,1.5,0;r=0,0,0,1;s=1,1,1":
/// the controller's name, and its local position, rotation and scale. Each of these three can be missing.
/// </summary>
public sealed class ControllerReseter : Script
{
    /// <summary>The clip's event calls this method. A text with the name of another controller is ignored.</summary>
    public void ResetController(string parameters) => ResetController(parameters, Transform.Parent);

    public static void ResetController(string parameters, Transform? controller)
    {
        if (!controller) return;
        ParseParameters(parameters, controller, out var p_apply, out var p, out var r_apply, out var r, out var s_apply, out var s);
        if (p_apply) controller.LocalPosition = p;
        if (r_apply) controller.LocalRotation = r;
        if (s_apply) controller.LocalScale = s;
    }

    /// <summary>Throws an exception when a number is missing or malformed.</summary>
    public static void ParseParameters(
        string parameters, Transform? controller,
        out bool p_apply, out Vector3 p, out bool r_apply, out Quaternion r, out bool s_apply, out Vector3 s)
    {
        p_apply = false;
        p = Vector3.Zero;
        r_apply = false;
        r = Quaternion.Identity;
        s_apply = false;
        s = Vector3.One;
        if (!controller) return;
        var beginning = controller.Name + ":";
        if (!parameters.StartsWith(beginning, StringComparison.Ordinal)) return;
        var items = parameters[beginning.Length..].Split(';');
        foreach (var item in items)
        {
            if (item.Split('=', 2) is not [var key, var values]) continue;
            var numbers = values.Split(',');
            switch (key.Trim())
            {
                case "p":
                    p_apply = true;
                    p = Vector(numbers);
                    break;
                case "s":
                    s_apply = true;
                    s = Vector(numbers);
                    break;
                case "r":
                    r_apply = true;
                    r = new(Number(numbers[0]), Number(numbers[1]), Number(numbers[2]), Number(numbers[3]));
                    break;
            }
        }
    }

    /// <summary>Finds the event that places the controller at the start of a clip. Events later in the clip are not searched.</summary>
    public static ClipEvent? FindResetEvent(IEnumerable<ClipEvent> events, Transform? controller)
    {
        if (!controller) return null;
        var beginning = controller.Name + ":";
        var resets = events.Where(e => e.At == 0 && e.Call == nameof(ResetController));
        return resets.FirstOrDefault(e => e.Text.StartsWith(beginning, StringComparison.Ordinal));
    }

    /// <summary>Makes the event text that brings the controller back to its present place.</summary>
    public static string MakeParameters(Transform? controller, bool p_apply, bool r_apply, bool s_apply)
    {
        if (!controller) return "";
        var p = controller.LocalPosition;
        var r = controller.LocalRotation;
        var s = controller.LocalScale;
        var text = controller.Name + ":";
        if (p_apply) text += FormattableString.Invariant($"p={p.x},{p.y},{p.z};");
        if (r_apply) text += FormattableString.Invariant($"r={r.x},{r.y},{r.z},{r.w};");
        if (s_apply) text += FormattableString.Invariant($"s={s.x},{s.y},{s.z};");
        return text;
    }

    private static Vector3 Vector(string[] numbers) => new(Number(numbers[0]), Number(numbers[1]), Number(numbers[2]));

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
