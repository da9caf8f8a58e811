/*
 * Carries only a message, without an inner exception or error code.
 */
namespace Zorvik.Inputs;

public sealed class ZorvikInputException(string message) : Exception(message);
