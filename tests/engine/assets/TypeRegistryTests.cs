/*
 * Registers this assembly, whose types clash on purpose with each other and with the engine's, and
 * looks up components by short, full and former names.
 */
namespace Kelvo.Engine.Tests.Here
{
    public sealed class Twin : Script;
    public sealed class Camera : Script;

    [AlsoNamed("Old_Name")]
    public sealed class Renamed : Script;
}

namespace Kelvo.Engine.Tests.There
{
    public sealed class Twin : Script;
}

namespace Kelvo.Engine.Tests
{
    public sealed class TypeRegistryTests
    {
        public TypeRegistryTests() => TypeRegistry.Register(typeof(TypeRegistryTests).Assembly);

        /// <summary>
        /// The engine's Camera wins the short name over the one declared here. Twin exists twice
        /// here, so its short name gives null and only a full name finds one.
        /// </summary>
        [Theory]
        [InlineData("Camera", typeof(Camera))]
        [InlineData("Kelvo.Engine.Tests.Here.Camera", typeof(Here.Camera))]
        [InlineData("Renamed", typeof(Here.Renamed))]
        [InlineData("Old_Name", typeof(Here.Renamed))]
        [InlineData("Twin", null)]
        [InlineData("Kelvo.Engine.Tests.There.Twin", typeof(There.Twin))]
        [InlineData("Elsewhere.Twin", null)]
        [InlineData("Material", null)]
        [InlineData("Component", null)]
        [InlineData("", null)]
        public void Components_by_name(string name, Type? type) => Assert.Equal(type, TypeRegistry.Component(name));
    }
}
